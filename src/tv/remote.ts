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
