/*
 * Passes keys given to emitRemoteKey on to one module-wide set of listeners, which addListener and
 * the hook both join.
 */
import { useEffect } from "react";
import type { HWEvent } from "react-native";
import { createListeners } from "vyx-common/models/ports";

const listeners = createListeners<[HWEvent]>();

export const emitRemoteKey = listeners.emit;

export const TVEventHandler = {
  addListener: (listener: (event: HWEvent) => void) => ({ remove: listeners.add(listener) }),
};

export function useTVEventHandler(handler: (event: HWEvent) => void) {
  // What add returns serves as the cleanup, so a handler that is new at each render is taken out
  // and added again.
  useEffect(() => listeners.add(handler), [handler]);
}

const nothing = () => {};

/** Gestures and the menu key of another maker's remote control; a browser has neither. */
export const TVEventControl = {
  enableTVMenuKey: nothing,
  disableTVMenuKey: nothing,
  enableTVPanGesture: nothing,
  disableTVPanGesture: nothing,
  enableGestureHandlersCancelTouches: nothing,
  disableGestureHandlersCancelTouches: nothing,
};
