import { clamp } from "../values";
import type { AdState } from "./ad-state";
import type { AdTracking, AdTrackingEvent } from "./ad-tracking";
import type { BeaconFirer } from "./beacon-firer";
import type { LoadedAd } from "./loaded-ad";
import { VAST_ERROR, type VastErrorCode } from "./vast-error";

/** Films of ads are often a little longer than declared. */
export const AD_OVERRUN_SEC = 5;
export const MAX_UNDECLARED_AD_SEC = 120;
/** Playback never goes on so far between two reports. */
const JUMP_SEC = 1;

const QUARTILES = [
  { event: "firstQuartile", share: 0.25 },
  { event: "midpoint", share: 0.5 },
  { event: "thirdQuartile", share: 0.75 },
] as const;

interface ShownAd {
  breakId: string;
  index: number;
  count: number;
  ad: LoadedAd;
  positionSec: number;
  durationSec: number;
  /** All that was played. The position alone stays within the window of a live stream. */
  playedSec: number;
}

/** What an ad gets of the viewer's time. */
const limitSec = ({ durationSec }: LoadedAd) =>
  durationSec ? durationSec + AD_OVERRUN_SEC : MAX_UNDECLARED_AD_SEC;

export interface AdPlace {
  breakId: string;
  index: number;
}

/** The ad that the engine shows: what the screen says of it, and whom it is reported to. */
export function createAdOnShow(beacons: BeaconFirer, skipEnabled: boolean) {
  const told = new Set<string>();
  let shown: ShownAd | undefined;

  /** Each event of an ad is reported once. */
  function emit({ breakId, index }: AdPlace, tracking: AdTracking, event: AdTrackingEvent) {
    const key = JSON.stringify([breakId, index, event]);
    if (told.has(key)) return;
    told.add(key);
    beacons.fire(tracking[event]);
  }

  const isShown = ({ breakId, index }: AdPlace) => shown?.breakId === breakId && shown.index === index;

  const canSkip = (): boolean => {
    const skipOffsetSec = shown?.ad.skipOffsetSec ?? null;
    return skipEnabled && shown !== undefined && skipOffsetSec !== null && shown.positionSec >= skipOffsetSec;
  };

  return {
    place: (): AdPlace | undefined => shown,
    isShown,
    canSkip,
    state(): AdState | undefined {
      if (!shown) return undefined;
      const { breakId, index, count, ad, positionSec, durationSec } = shown;
      const remainingSec = Math.max(0, Math.ceil(durationSec - positionSec));
      const skippable = skipEnabled && ad.skipOffsetSec !== null;
      return { kind: "ad", breakId, ad: index + 1, count, remainingSec, skippable };
    },
    start(place: AdPlace, pod: readonly LoadedAd[], ad: LoadedAd) {
      shown = {
        ...place,
        count: pod.length,
        ad,
        positionSec: 0,
        durationSec: ad.durationSec ?? 0,
        playedSec: 0,
      };
      emit(place, ad.tracking, "impression");
      emit(place, ad.tracking, "start");
    },
    progress(positionSec: number, durationSec: number) {
      if (!shown) return;
      const { ad, playedSec } = shown;
      shown = {
        ...shown,
        positionSec,
        durationSec: durationSec > 0 ? Math.min(durationSec, limitSec(ad)) : shown.durationSec,
        playedSec: playedSec + clamp(positionSec - shown.positionSec, 0, JUMP_SEC),
      };
      for (const { event, share } of QUARTILES) {
        if (shown.durationSec > 0 && positionSec >= shown.durationSec * share)
          emit(shown, shown.ad.tracking, event);
      }
    },
    isOverdue: () => shown !== undefined && shown.playedSec > limitSec(shown.ad),
    complete(place: AdPlace, ad: LoadedAd) {
      emit(place, ad.tracking, "complete");
    },
    fail(ad: LoadedAd, errorCode: VastErrorCode = VAST_ERROR.mediaPlayback) {
      beacons.fire(ad.tracking.error, { errorCode });
    },
    skip() {
      if (shown) emit(shown, shown.ad.tracking, "skip");
    },
    clear() {
      shown = undefined;
    },
  };
}
