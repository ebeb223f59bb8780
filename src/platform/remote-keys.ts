import { AppState, type HWEvent, TVEventHandler } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "./timers";

/** Android's own pace. */
const REPEAT_MS = 50;
const KEY_DOWN = 0;
const KEY_UP = 1;

/** While one of these is held, the toolkit reports every repeat as another press. */
const HELD_KINDS: ReadonlyMap<string, string> = new Map([
  ["fastForward", "longFastForward"],
  ["rewind", "longRewind"],
  ["channelUp", "longChannelUp"],
  ["channelDown", "longChannelDown"],
]);

/**
 * Reports the remote control's keys, and a held one repeatedly. Of a held arrow, the toolkit reports only that the
 * hold has begun and that it has ended.
 */
export function onRemoteKey(listener: (event: HWEvent) => void): Unsubscribe {
  /** How often each of them was reported as pressed since it went down. */
  const presses = new Map<string, number>();
  let stopRepeating: Unsubscribe = () => {};

  function forgetKeys() {
    presses.clear();
    stopRepeating();
  }

  function kindOf({ eventType, eventKeyAction }: HWEvent): string {
    const heldKind = HELD_KINDS.get(eventType);
    if (!heldKind) return eventType;
    const before = presses.get(eventType) ?? 0;
    if (eventKeyAction === KEY_DOWN) presses.set(eventType, before + 1);
    else presses.delete(eventType);
    return before > (eventKeyAction === KEY_DOWN ? 0 : 1) ? heldKind : eventType;
  }

  function onEvent(event: HWEvent) {
    const { eventType, eventKeyAction } = event;
    // Moves of focus come the same way, and without an edge.
    const isKey = eventKeyAction === KEY_DOWN || eventKeyAction === KEY_UP;
    if (isKey) stopRepeating();
    if (eventKeyAction === KEY_DOWN && eventType.startsWith("long")) {
      stopRepeating = timers.every(REPEAT_MS, () => listener(event));
    }
    listener(isKey ? { ...event, eventType: kindOf(event) } : event);
  }

  const subscriptions = [
    TVEventHandler.addListener(onEvent),
    // Another window would get the key's release.
    AppState.addEventListener("blur", forgetKeys),
    AppState.addEventListener("change", forgetKeys),
  ];
  return () => {
    forgetKeys();
    for (const subscription of subscriptions) subscription?.remove();
  };
}
