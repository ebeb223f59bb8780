import { matchTime, streamPositionFor } from "vyx-common/models/ads";
import {
  BUSY_IDLE,
  type BusyEvent,
  type BusyState,
  busyStep,
  canSeek,
  clampSeek,
  createAdBreakNavigator,
  createScreenGuard,
  type EngineAdEvent,
  goLivePosition,
  isBusy,
  type PlayerEngine,
  pendingTarget,
  type SeekRedirect,
  startOverPosition,
  startPosition,
} from "vyx-common/models/playback";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import type { ScreenCsai, ScreenCsaiOptions } from "../ads";
import { createPlaybackTracking, trackedEngine } from "../analytics";
import type { DeviceAdState } from "../chrome/chrome-rules";
import type { PlayerEngineChoice } from "../engine";
import type { StartPlace } from "../start/start-place";
import { type PlayingMedia, programmeStartSec, sourceOf, trackingOf } from "./playing-media";

const LIVE_CLOCK_MS = 1000;

/** What the ads that the device plays need of a playback. */
export type AdsRequest = Pick<
  ScreenCsaiOptions,
  "engine" | "resumeSec" | "onState" | "onAdReport" | "onSeek"
>;

export interface FullEngineState {
  /** The stream has been asked to play. */
  loaded: boolean;
  hasPlayed: boolean;
  /** The title has played out. */
  hasEnded: boolean;
  /** On the stream's clock. */
  busy: BusyState;
  /** The engine's clock, with the breaks in the stream; for a channel counted from where it was joined. */
  streamSec: number;
  engineDurationSec: number;
  deviceAd: DeviceAdState;
  /** Since a channel was joined. */
  elapsedSec: number;
}

export interface FullEngineDriverOptions {
  media: PlayingMedia;
  start: StartPlace;
  choice: Pick<PlayerEngineChoice, "kind" | "engine">;
  timers: Timers;
  startAds(request: AdsRequest): ScreenCsai | undefined;
  /** Tells the service at once where the viewer is. */
  beatNow(): void;
  onPosition(sec: number): void;
  onTracks(): void;
  /** Playback has stopped without the viewer's doing. */
  onStopped(): void;
  onEnded(): void;
  onFailure(): void;
}

const BEFORE: FullEngineState = {
  loaded: false,
  hasPlayed: false,
  hasEnded: false,
  busy: BUSY_IDLE,
  streamSec: 0,
  engineDurationSec: Number.NaN,
  deviceAd: { ad: null, canSkip: false },
  elapsedSec: 0,
};

const PAUSED = { type: "want", play: false } as const;

/** Plays one stream, from its load until its end. */
export function createFullEngineDriver(options: FullEngineDriverOptions) {
  const { media, start, choice, timers } = options;
  const { vod, live } = media;
  const source = sourceOf(media);
  const tracked = trackingOf(media, choice.kind);
  const tracking = createPlaybackTracking(tracked);
  const { breaks } = tracked;
  const navigator = createAdBreakNavigator(breaks);
  const changes = createListeners();
  let state = BEFORE;
  let engine: PlayerEngine | undefined;
  let ads: ScreenCsai | undefined;
  let joinedAt: number | undefined;
  let stopClock: Unsubscribe = () => {};
  let startSec = 0;
  /** Until playback has reached its start, its position says nothing about the viewer's. */
  let hasStarted = false;
  /** Nothing that the engine says counts any more. */
  let isOver = false;

  const guard =
    vod &&
    createScreenGuard({
      timers,
      engine: () => engine,
      source,
      breaks,
      markers: vod.markers,
      streamPos: navigator.streamSec,
      pendingTarget: () => pendingTarget(state.busy),
      wantPlay: () => state.busy.want,
      onStalled: fail,
      onReplay: replay,
    });

  function change(next: Partial<FullEngineState>) {
    state = { ...state, ...next };
    changes.emit();
  }

  function step(event: BusyEvent) {
    const busy = busyStep(state.busy, event);
    if (busy === state.busy) return;
    change({ busy });
    guard?.busy(joinedAt !== undefined && isBusy(busy));
  }

  const contentSec = () => (vod ? matchTime(breaks, state.streamSec) : state.streamSec);
  const durationSec = () => tracked.durationSec(state.engineDurationSec);

  /** One broken stream may cause several reports. */
  function fail() {
    if (isOver) return;
    isOver = true;
    options.onFailure();
  }

  async function play() {
    if (state.hasEnded) goTo(0);
    step({ type: "want", play: true });
    try {
      await engine?.play();
    } catch {
      if (!isOver) step(PAUSED);
    }
  }

  function pause() {
    step(PAUSED);
    engine?.pause();
    options.beatNow();
  }

  function goTo(toSec: number, isLive = false) {
    change({ hasEnded: false });
    step({ type: "seek", to: toSec, live: isLive });
    engine?.seek(toSec);
  }

  function take({ toSec, sought }: SeekRedirect) {
    if (sought) goTo(toSec);
    else engine?.seek(toSec);
  }

  function placeAt(streamSec: number) {
    navigator.start(streamSec);
    change({ streamSec });
  }

  function timeReported(reportedSec: number, engineDurationSec: number) {
    const movedSec = guard?.time(reportedSec, engineDurationSec);
    if (movedSec !== undefined) {
      startSec = movedSec;
      hasStarted = false;
      change({ engineDurationSec });
      placeAt(streamPositionFor(breaks, movedSec));
      return;
    }
    const redirect = navigator.reached(reportedSec);
    if (redirect) {
      take(redirect);
      return;
    }
    step({ type: "time", position: reportedSec });
    change({ streamSec: reportedSec, engineDurationSec });
    // A stream that went back to its beginning by itself doesn't take the viewer's place there.
    hasStarted ||= joinedAt !== undefined && state.busy.want && navigator.contentSec() >= startSec - 1;
    if (hasStarted) options.onPosition(contentSec());
  }

  const settleInBreak = () => {
    if (ads?.inBreak()) step({ type: "settle" });
  };

  function playingChanged(playing: boolean) {
    ads?.watching(playing);
    if (playing) settleInBreak();
    if (playing && !state.hasPlayed) change({ hasPlayed: true });
    step({ type: "playing", playing });
  }

  function interrupted() {
    if (!state.busy.want) return;
    step({ type: "interrupted" });
    engine?.pause();
    options.beatNow();
    options.onStopped();
  }

  function replay() {
    hasStarted = false;
    startSec = 0;
    change({ busy: { ...BUSY_IDLE, at: 0 } });
    placeAt(0);
    options.onStopped();
  }

  function ended() {
    if (!guard) return;
    const seeking = pendingTarget(state.busy) !== undefined;
    if (guard.ended({ seeking, contentSec: contentSec() }) === "replay") return;
    step({ type: "settle" });
    step(PAUSED);
    step({ type: "playing", playing: false });
    options.onEnded();
    change({ hasEnded: true });
  }

  const whileOn =
    <Args extends unknown[]>(listener: (...args: Args) => void) =>
    (...args: Args) => {
      if (!isOver) listener(...args);
    };

  function openEngine(): PlayerEngine {
    const callbacks = {
      onTime: whileOn(timeReported),
      onPlayingChange: whileOn(playingChanged),
      onInterrupted: whileOn(interrupted),
      onError: fail,
      onEnded: whileOn(ended),
      onTracks: whileOn(options.onTracks),
      onAdEvent: whileOn((event: EngineAdEvent) => {
        ads?.onAdEvent(event);
        settleInBreak();
      }),
    };
    return trackedEngine(tracked, choice.engine, callbacks, tracking);
  }

  const startAds = (player: PlayerEngine) =>
    options.startAds({
      engine: player,
      resumeSec: startSec,
      onState: whileOn((deviceAd) => change({ deviceAd })),
      onAdReport: tracking.adEvent,
      onSeek: whileOn((toSec) => step({ type: "seek", to: toSec })),
    });

  function goToStart(player: PlayerEngine) {
    guard?.started(startSec, { stored: start.stored });
    const streamSec = streamPositionFor(breaks, startSec);
    placeAt(streamSec);
    if (streamSec > 0) player.seek(streamSec);
  }

  function joinChannel(player: PlayerEngine) {
    const programmeSec = programmeStartSec(media);
    if (programmeSec !== undefined) player.seek(programmeSec);
    stopClock = timers.every(LIVE_CLOCK_MS, () => change({ elapsedSec: elapsedSec() }));
  }

  const elapsedSec = () => (joinedAt === undefined ? 0 : Math.max(0, (timers.now() - joinedAt) / 1000));

  return {
    state: () => state,
    subscribe: changes.add,
    engine: () => engine,
    breaks,
    contentSec,
    durationSec,
    /** Where the viewer is in a title, once playback has reached its start. */
    savedSec: () => (hasStarted ? guard?.saved(contentSec()) : undefined),
    async open() {
      try {
        const player = openEngine();
        engine = player;
        if (vod) {
          startSec = startPosition(start.sec, vod.resumeSec, vod.durationSec ?? 0, start);
          ads = startAds(player);
        }
        const prepared = ads?.prepare();
        await player.load(source);
        await prepared;
        if (isOver) return;
        joinedAt = timers.now();
        if (vod) goToStart(player);
        else joinChannel(player);
        player.setMuted(false);
        await play();
        if (isOver) return;
        change({ loaded: true });
        options.onTracks();
      } catch {
        fail();
      }
    },
    togglePlay() {
      if (!state.loaded || isBusy(state.busy)) return;
      if (state.busy.engine) pause();
      else void play();
    },
    play,
    pause,
    /** To a place in a title; false when it can't be done now. */
    seekTo(toContentSec: number): boolean {
      if (!vod || !engine || !canSeek(state.busy) || ads?.inBreak()) return false;
      const toSec = clampSeek(toContentSec, durationSec());
      startSec = Math.min(startSec, toSec);
      const streamSec = navigator.seek(ads ? ads.seek(contentSec(), toSec) : toSec);
      if (!navigator.isHeld()) goTo(streamSec);
      return true;
    },
    startOver() {
      if (live && engine && canSeek(state.busy)) goTo(startOverPosition(live.liveEdgeOffsetSec), true);
    },
    /** False when it can't be done now. */
    goLive(): boolean {
      if (!live || !engine || !canSeek(state.busy)) return false;
      goTo(goLivePosition(elapsedSec()), true);
      void play();
      return true;
    },
    skipAd() {
      const redirect = navigator.skip();
      if (redirect) take(redirect);
      else ads?.skip();
    },
    async close() {
      isOver = true;
      stopClock();
      guard?.close();
      ads?.close();
      await engine?.destroy();
    },
  };
}

export type FullEngineDriver = ReturnType<typeof createFullEngineDriver>;
