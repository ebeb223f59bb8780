import { type AdReport, breakAt, matchTime } from "vyx-common/models/ads";
import {
  createPlaybackTracker,
  type EngineKind,
  IDLE_SNAPSHOT,
  type PlaybackInfo,
  type PlaybackSnapshot,
  type ServerAdBreak,
  withAdReport,
} from "vyx-common/models/playback";
import type { AnalyticsPort } from "vyx-common/models/ports";
import { analytics as appAnalytics } from "../../adapters";
import { isNearEnd } from "../../platform/video/video-player-playback";

export interface PlaybackTrackingOptions {
  playerEngine?: EngineKind;
  info: PlaybackInfo;
  live: boolean;
  /** Those that the service inserted into the stream. */
  breaks?: readonly ServerAdBreak[];
  /** Turns the engine's duration into the content's. */
  durationSec?(engineDurationSec: number): number;
  now?(): number;
  analytics?(): AnalyticsPort;
}

/** Follows one player and reports to analytics what happens there. */
export function createPlaybackTracking(options: PlaybackTrackingOptions) {
  const { playerEngine, info, live, breaks = [], now = Date.now, analytics = appAnalytics } = options;
  const tracker = createPlaybackTracker({ playerEngine });
  let snapshot: PlaybackSnapshot = { ...IDLE_SNAPSHOT, live };
  let loaded = false;
  let wanted = false;
  let engineSec = 0;
  let engineDurationSec = Number.NaN;

  function eventsSince(previous: PlaybackSnapshot) {
    try {
      return tracker.next(previous, snapshot, now());
    } catch {
      return [];
    }
  }

  function change(changed: Partial<PlaybackSnapshot>) {
    const previous = snapshot;
    snapshot = { ...snapshot, ...changed };
    for (const { event, properties } of eventsSince(previous)) {
      try {
        analytics().capture(event, properties);
      } catch {
        // Only this event is lost.
      }
    }
  }

  const isOver = () => snapshot.status === "error" || snapshot.status === "ended";
  const isUnderWay = () => !isOver() && snapshot.status !== "idle";

  const contentDuration = (seconds: number) => {
    if (options.durationSec) return options.durationSec(seconds);
    return Number.isFinite(seconds) ? matchTime(breaks, seconds) : 0;
  };

  function time(positionSec: number, durationSec: number) {
    if (isOver()) return;
    engineSec = positionSec;
    engineDurationSec = durationSec;
    if (live) {
      change({ positionSec, durationSec: 0 });
      return;
    }
    const ad = breakAt(breaks, positionSec);
    change({
      positionSec: matchTime(breaks, positionSec),
      durationSec: contentDuration(durationSec),
      ad,
      canSkipAd: ad?.kind === "ad" && ad.skippable,
    });
  }

  function stopped() {
    if (!loaded) return;
    if (!wanted) change({ status: "paused" });
    else if (live || !isNearEnd(engineSec, engineDurationSec)) change({ status: "buffering" });
  }

  return {
    snapshot: () => snapshot,
    loading() {
      loaded = false;
      wanted = false;
      change({ status: "loading", info, positionSec: 0, ad: null });
    },
    loaded() {
      loaded = true;
    },
    want(play: boolean) {
      wanted = play;
    },
    playingChange(playing: boolean) {
      if (!isUnderWay()) return;
      if (playing) change({ status: "playing" });
      else stopped();
    },
    interrupted() {
      if (!isUnderWay() || !loaded || !wanted) return;
      wanted = false;
      change({ status: "paused" });
    },
    time,
    seeked: (targetSec: number) => time(targetSec, engineDurationSec),
    ended() {
      if (isOver()) return;
      wanted = false;
      const { positionSec, durationSec } = snapshot;
      change({ status: "ended", positionSec: durationSec || positionSec, ad: null, canSkipAd: false });
    },
    adEvent: (report: AdReport) => change({ adEvents: withAdReport(snapshot, report) }),
    error(code: string) {
      if (snapshot.status === "error") return;
      wanted = false;
      change({ status: "error", error: { kind: "engine", code, canRetry: true } });
    },
  };
}

export type PlaybackTracking = ReturnType<typeof createPlaybackTracking>;
