import type { Unsubscribe } from "vyx-common/models/ports";
import { currentNetworkState, type NetworkState, onNetworkState } from "./network-state";

/** Undefined while the device doesn't know. */
export type Connected = boolean | undefined;

export const connectedFrom = (state: NetworkState): Connected => state.isConnected ?? undefined;

/** Reports the state now and at every change, perhaps the same one twice in a row. */
export function watchConnectivity(listener: (connected: Connected) => void): Unsubscribe {
  let stopped = false;
  const emit = (state: NetworkState) => {
    if (!stopped) listener(connectedFrom(state));
  };

  let unsubscribe: Unsubscribe | undefined;
  try {
    unsubscribe = onNetworkState(emit);
  } catch {
    // The device then counts as connected, and failing calls show when it isn't.
  }
  currentNetworkState().then(emit, () => {});

  return () => {
    stopped = true;
    unsubscribe?.();
    unsubscribe = undefined;
  };
}
