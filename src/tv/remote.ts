import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { createHandlerStack, createRemoteDispatcher, type RemoteDigit } from "vyx-common/tv";

/** Hands the remote control's actions and digits to the screens. */
export const remote = createRemoteDispatcher();
export const remoteDigits = createHandlerStack<RemoteDigit>();

let keys = 0;

export const noteRemoteKey = (): void => {
  keys += 1;
};

/** Keys pressed since start. Repeated requests for focus stop once the viewer has pressed one. */
export const remoteKeyCount = (): number => keys;

let isDown = false;
const releases = createListeners();

export function noteKeyDown(down: boolean): void {
  isDown = down;
  if (!down) releases.emit();
}

/** Whether a key is held. One that has led focus to the start of a row must be released before focus may leave. */
export const isKeyDown = (): boolean => isDown;
export const onKeyRelease = (listener: () => void): Unsubscribe => releases.add(listener);
