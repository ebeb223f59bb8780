import { BackHandler, type HWEvent } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { actionForEvent, digitForEvent, type RemoteKeyEvent, type RemoteNavigation } from "vyx-common/tv";
import { isTV } from "../platform/device";
import { onRemoteKey } from "../platform/remote-keys";
import { noteKeyDown, noteRemoteKey, remote, remoteDigits } from "./remote";

const EDGES = ["down", "up"] as const;

const keyEventOf = ({ eventType, eventKeyAction = -1 }: HWEvent): RemoteKeyEvent => ({
  kind: /^\d$/.test(eventType) ? `digit${eventType}` : eventType,
  edge: EDGES[eventKeyAction],
});

function onKey(event: HWEvent) {
  const key = keyEventOf(event);
  if (key.edge) noteKeyDown(key.edge === "down");
  // Focus has moved by the time the key is released.
  if (key.edge === "down") noteRemoteKey();
  const digit = digitForEvent(key);
  if (digit) {
    remoteDigits.dispatch(digit);
    return;
  }
  const action = actionForEvent(key);
  // Back has an event of its own, which can be held back from leaving the application.
  if (action && action !== "back") remote.dispatch(action);
}

function onBack(): boolean {
  noteRemoteKey();
  return remote.dispatch("back") !== "exit";
}

/** Listens beside the platform's focus engine, which moves focus by itself. Phones keep their own Back. */
export function startRemoteInput({ navigation }: { navigation: RemoteNavigation }): Unsubscribe {
  if (!isTV()) return () => {};
  remote.setNavigation(navigation);
  const stopKeys = onRemoteKey(onKey);
  const back = BackHandler.addEventListener("hardwareBackPress", onBack);
  return () => {
    stopKeys();
    back.remove();
    remote.setNavigation(null);
  };
}
