import { type AdState, breakAt, contentDuration, matchTime } from "vyx-common/models/ads";
import {
  atLiveEdge,
  behindLiveSec,
  creditsAt,
  heldAt,
  inIntro,
  isBusy,
  isPaused,
  NO_CREDITS_TAIL_SEC,
  type PlaybackDescriptor,
  type ServerAdBreak,
  showsPause,
} from "vyx-common/models/playback";
import { type AdRules, ssaiSkip } from "../ads/ad-rules";
import { csaiBreakOn } from "../chrome/chrome-rules";
import type { FullEngineState } from "./full-engine-driver";

/** Stream state for the controls. Seconds are the content's; for a channel, the engine's. */
export interface StreamView {
  isLoaded: boolean;
  isPlaying: boolean;
  hasPlayed: boolean;
  /** The viewer, or another application, has stopped playback for now. */
  isPaused: boolean;
  /** The viewer waits. */
  isBusy: boolean;
  showsPause: boolean;
  /** A seek shows its target at once. */
  positionSec: number;
  durationSec: number;
  ad: AdState | null;
  canSkipAd: boolean;
  /** The device plays an ad in place of the stream. */
  isDeviceAdOn: boolean;
  isInIntro: boolean;
  /** Time for what follows. */
  isInCredits: boolean;
  /** Both this and `isInCredits` are false during ads and loading, and in the last seconds of a title without credits. */
  isBeforeCredits: boolean;
  behindSec: number;
  isAtEdge: boolean;
}

export function streamView(
  vod: PlaybackDescriptor | undefined,
  breaks: readonly ServerAdBreak[],
  rules: Pick<AdRules, "skip">,
  state: FullEngineState,
): StreamView {
  const { loaded, busy, streamSec, deviceAd } = state;
  const content = (sec: number) => (vod ? matchTime(breaks, sec) : sec);
  const contentSec = content(streamSec);
  const positionSec = content(heldAt(busy) ?? streamSec);
  const durationSec = vod ? contentDuration(vod, breaks, state.engineDurationSec) : 0;

  const streamAd = breakAt(breaks, streamSec);
  const ad = streamAd ?? deviceAd.ad;

  const creditsSec = creditsAt(vod?.markers, durationSec);
  const lastPartSec = creditsSec ?? durationSec - NO_CREDITS_TAIL_SEC;
  // A seek out of the credits counts at once, one into them when it arrives.
  const reachedSec = Math.min(positionSec, contentSec);

  const isShowing = loaded && ad === null;
  const behindSec = loaded && !vod ? behindLiveSec(state.elapsedSec, streamSec) : 0;
  return {
    isLoaded: loaded,
    isPlaying: busy.engine,
    hasPlayed: state.hasPlayed,
    isPaused: loaded && !state.hasEnded && isPaused(busy),
    isBusy: !loaded || isBusy(busy),
    showsPause: showsPause(busy),
    positionSec,
    durationSec,
    ad,
    canSkipAd: streamAd ? ssaiSkip(streamAd, rules) : deviceAd.canSkip,
    isDeviceAdOn: csaiBreakOn(deviceAd),
    isInIntro: inIntro(vod?.markers, contentSec),
    isInCredits: state.hasEnded || (isShowing && creditsSec !== undefined && reachedSec >= creditsSec),
    isBeforeCredits: !state.hasEnded && isShowing && reachedSec < lastPartSec,
    behindSec,
    isAtEdge: atLiveEdge(behindSec),
  };
}
