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

/** Focus that a held key has led to the start of a row stays there until the key is let go. */
export const isKeyDown = (): boolean => isDown;
export const onKeyRelease = (listener: () => void): Unsubscribe => releases.add(listener);
