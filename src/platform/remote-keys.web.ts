import { type HWEvent, TVEventHandler } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";

/** Reports the remote control's keys, and a held one repeatedly. */
export function onRemoteKey(listener: (event: HWEvent) => void): Unsubscribe {
  const subscription = TVEventHandler.addListener(listener);
  return () => subscription?.remove();
}
