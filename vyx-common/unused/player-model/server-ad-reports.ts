import { type AdReport, type AdState, breakAt, breakEnd, matchTime } from "../../models/ads";
import type { ServerAdBreak } from "../../models/playback/playback-descriptor";

const END_REACHED_EARLY_SEC = 0.05;
const PREROLL_UNTIL_SEC = 0.5;
const POSTROLL_TAIL_SEC = 1;

export interface BreakMoment {
  breaks: readonly ServerAdBreak[];
  seenIds: ReadonlySet<string>;
  streamSec: number;
  /** The content's, 0 while unknown. */
  durationSec: number;
  isPlaying: boolean;
}

function placeOf({ startSec }: ServerAdBreak, { breaks, durationSec }: BreakMoment): AdReport["position"] {
  if (startSec <= PREROLL_UNTIL_SEC) return "pre";
  return durationSec > 0 && matchTime(breaks, startSec) >= durationSec - POSTROLL_TAIL_SEC ? "post" : "mid";
}

const adEnd = (adBreak: ServerAdBreak, index: number) =>
  adBreak.startSec + (index * adBreak.durationSec) / adBreak.adCount;

/** Reports the ads that the service inserted into the stream, as playback passes them. */
export function createServerAdReports(report: (event: AdReport) => void) {
  let current: { id: string; place: Pick<AdReport, "position" | "adIndex" | "podSize"> } | undefined;
  let ad: { index: number; endSec: number; left: boolean } | undefined;

  const emit = (name: AdReport["name"]) => {
    if (current) report({ name, mode: "ssai", ...current.place });
  };

  function endAd(isComplete: boolean) {
    if (ad && isComplete && !ad.left) emit("ad_complete");
    ad = undefined;
  }

  function endBreak() {
    emit("ad_break_end");
    current = undefined;
  }

  function enter(state: AdState, moment: BreakMoment) {
    const adBreak = moment.breaks.find(({ id }) => id === state.breakId);
    if (!adBreak) return;
    if (!current) {
      const podSize = state.kind === "ad" ? state.count : 0;
      current = { id: adBreak.id, place: { position: placeOf(adBreak, moment), adIndex: 0, podSize } };
      emit("ad_break_start");
      if (state.kind === "slate") emit("ad_timeout");
    }
    if (state.kind !== "ad" || ad) return;
    current.place = { ...current.place, adIndex: state.ad };
    ad = { index: state.ad, endSec: Math.min(adEnd(adBreak, state.ad), breakEnd(adBreak)), left: false };
    emit("ad_start");
  }

  return {
    step(moment: BreakMoment) {
      const state = breakAt(moment.breaks, moment.streamSec);
      const index = state?.kind === "ad" ? state.ad : 0;
      const isElsewhere = state?.breakId !== current?.id;
      if (ad && (isElsewhere || ad.index !== index)) {
        endAd(moment.streamSec >= ad.endSec - END_REACHED_EARLY_SEC);
      }
      if (current && isElsewhere) endBreak();
      if (state && moment.isPlaying && !moment.seenIds.has(state.breakId)) enter(state, moment);
    },
    /** A seek leaves the ad, so that it can't have been watched to its end. */
    left() {
      if (ad) ad.left = true;
    },
    skipped() {
      if (ad) emit("ad_skip");
      ad = undefined;
    },
    ended() {
      endAd(true);
      if (current) endBreak();
    },
    clear() {
      ad = undefined;
      current = undefined;
    },
  };
}
