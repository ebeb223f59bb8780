import type { AdTracking } from "./ad-tracking";
import type { AdMedia } from "./pick-media";
import type { VastErrorCode } from "./vast-error";
import type { VmapBreak } from "./vmap";

/** An ad that can be played, with the addresses that track it. */
export interface LoadedAd {
  id: string;
  media: AdMedia;
  durationSec: number | null;
  skipOffsetSec: number | null;
  tracking: AdTracking;
}

export interface LoadFailure {
  status: "empty" | "failed";
  errorCode: VastErrorCode;
}

/** Result of a load; "timedOut" and "cancelled" when its deadline ended first. */
export type BreakLoadResult =
  | { status: "ads"; ads: readonly LoadedAd[] }
  | { status: "breaks"; breaks: readonly VmapBreak[] }
  | LoadFailure
  | { status: "timedOut" | "cancelled" };
