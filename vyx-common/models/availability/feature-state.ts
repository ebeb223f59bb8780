import type { TextKey } from "../../brand";
import type { Capability } from "./capabilities";

export type ConnectionState = "online" | "no-internet" | "service-unavailable";
export type CapabilityStatus = "unknown" | "up" | "down";

export type FeatureState =
  | { readonly state: "available" }
  | {
      readonly state: "unavailable";
      readonly reason: "no-internet" | "service-unavailable";
      readonly messageKey: TextKey;
    };

export const NO_INTERNET_KEY = "state.offline.title" satisfies TextKey;
export const UNAVAILABLE_BANNER_KEY = "unavailable.banner" satisfies TextKey;
export const UNAVAILABLE_RECOVERED_KEY = "unavailable.recovered" satisfies TextKey;
export const UNAVAILABLE_RETRY_KEY = "unavailable.retry" satisfies TextKey;
export const UNAVAILABLE_RETRYING_KEY = "unavailable.retrying" satisfies TextKey;

export const UNAVAILABLE_KEYS = {
  signIn: "unavailable.signIn",
  account: "unavailable.account",
  playbackStart: "unavailable.playbackStart",
  search: "unavailable.search",
  sync: "unavailable.sync",
  purchase: "unavailable.purchase",
  liveState: "unavailable.liveState",
  content: "unavailable.generic",
} as const satisfies Record<Capability, TextKey>;

const AVAILABLE: FeatureState = { state: "available" };

export function featureStateOf(
  feature: Capability,
  connection: ConnectionState,
  status: CapabilityStatus,
): FeatureState {
  if (connection === "no-internet") {
    return { state: "unavailable", reason: "no-internet", messageKey: NO_INTERNET_KEY };
  }
  if (connection === "service-unavailable" || status === "down") {
    return { state: "unavailable", reason: "service-unavailable", messageKey: UNAVAILABLE_KEYS[feature] };
  }
  return AVAILABLE;
}
