import { useEffect } from "react";
import type { HWEvent } from "react-native";
import { createListeners } from "../listeners";

const listeners = createListeners<HWEvent>();

export const emitRemoteKey = listeners.emit;

export const TVEventHandler = { addListener: listeners.add };

export function useTVEventHandler(handler: (event: HWEvent) => void) {
  useEffect(() => {
    const subscription = listeners.add(handler);
    return () => subscription.remove();
  }, [handler]);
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
