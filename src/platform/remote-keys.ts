import { AppState, type HWEvent, TVEventHandler } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "./timers";

/** Android's own pace. */
const REPEAT_MS = 50;
const KEY_DOWN = 0;
const KEY_UP = 1;

/**
 * Tells of the remote control's keys, and of a held one again and again. The toolkit says only that a hold has begun and
 * that it has ended.
 */
export function onRemoteKey(listener: (event: HWEvent) => void): Unsubscribe {
  let stopRepeating: Unsubscribe = () => {};
  const release = () => stopRepeating();

  function onEvent(event: HWEvent) {
    const { eventType, eventKeyAction } = event;
    // Moves of focus come the same way, and without an edge.
    if (eventKeyAction === KEY_DOWN || eventKeyAction === KEY_UP) release();
    if (eventKeyAction === KEY_DOWN && eventType.startsWith("long")) {
      stopRepeating = timers.every(REPEAT_MS, () => listener(event));
    }
    listener(event);
  }

  const subscriptions = [
    TVEventHandler.addListener(onEvent),
    // Another window would get the key's release.
    AppState.addEventListener("blur", release),
    AppState.addEventListener("change", release),
  ];
  return () => {
    release();
    for (const subscription of subscriptions) subscription?.remove();
  };
}
