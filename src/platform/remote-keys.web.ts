import { type HWEvent, TVEventHandler } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Tells of the remote control's keys, and of a held one again and again. */
export function onRemoteKey(listener: (event: HWEvent) => void): Unsubscribe {
  const subscription = TVEventHandler.addListener(listener);
  return () => subscription?.remove();
}
