import { createListeners, type LifecyclePort, type OnlineStore } from "vyx-common/models/ports";

/** A moment from which what was read earlier may no longer be true. */
export type Moment =
  /** The viewer has come to another screen. */
  | "screen"
  /** The application is back in the foreground. */
  | "foreground"
  /** The service can be used again, or the viewer asks for another try. */
  | "recovery"
  /** A device that held no content has received some. */
  | "content";

/** `screen` is the route of the screen that the viewer has come to. */
const moments = createListeners<[moment: Moment, screen?: string]>();
let isActive = true;

export const onMoment = moments.add;
export const isInForeground = (): boolean => isActive;
export const noteScreen = (route: string): void => moments.emit("screen", route);

export function startMoments(
  lifecycle: LifecyclePort,
  { onRetry }: Pick<OnlineStore, "onRetry">,
  onFirstContent: (listener: () => void) => void,
): void {
  lifecycle.subscribe((state) => {
    isActive = state === "active";
    if (isActive) moments.emit("foreground");
  });
  onRetry(() => moments.emit("recovery"));
  onFirstContent(() => moments.emit("content"));
}
