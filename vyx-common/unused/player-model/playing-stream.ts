import {
  type AdReport,
  type CsaiPlayback,
  contentDuration,
  createCsaiPlayback,
  matchTime,
  type PrerollCap,
  streamPositionFor,
} from "../../models/ads";
import { clampLiveSeek, liveStateOf } from "../../models/playback/controls/live-position";
import type { PlaybackSnapshot, PlayerError } from "../../models/playback/playback-snapshot";
import type { EngineAdEvent, EngineCallbacks, PlayerEngine } from "../../models/playback/player-engine";
import type { PlaybackStart } from "../../models/playback/start/held-start";
import { createAdBreakNavigator, type SeekRedirect } from "../../models/playback/stream/ad-break-navigator";
import {
  BUSY_IDLE,
  type BusyEvent,
  busyStep,
  clampSeek,
  isBusy,
  pendingTarget,
  seekOrigin,
} from "../../models/playback/stream/busy-state";
import { createScreenGuard } from "../../models/playback/stream/screen-guard";
import { STALL_CODE } from "../../models/playback/stream/stall-watch";
import { EARLY_END_MS, type EndKind } from "../../models/playback/stream/start-check";
import type { Timers } from "../../models/ports";
import type { PlayerModelOptions } from "./player-model-options";
import type { Opening } from "./player-opening";
import { createServerAdReports } from "./server-ad-reports";

/** Seeks that follow each other faster than this add up. */
export const SEEK_ADD_UP_MS = 1000;
const REACHED_SEC = 1;

export interface PlayingStreamOptions {
  start: PlaybackStart;
  opening: Opening;
  timers: Timers;
  createEngine(callbacks: EngineCallbacks): PlayerEngine;
  csai?: PlayerModelOptions["csai"];
  prerollCap?: PrerollCap;
  autoplayed: boolean;
  snapshot(): PlaybackSnapshot;
  change(changed: Partial<PlaybackSnapshot>): void;
  report(event: AdReport): void;
  /** The viewer has stopped to watch, for now. */
  onPause(): void;
  onContentTime(contentSec: number): void;
  onTracks(): void;
  onEnded(end: EndKind): void;
  onFailed(error: PlayerError): void;
}

/** One stream on its engine, from its load until another takes its place. */
export function createPlayingStream(options: PlayingStreamOptions) {
  const { start, opening, timers, snapshot, change, report, onContentTime, onFailed } = options;
  const { source, live, breaks } = opening;
  const descriptor = start.kind === "title" ? start.descriptor : undefined;
  const navigator = createAdBreakNavigator(breaks);
  const serverAds = createServerAdReports(report);
  let busy = BUSY_IDLE;
  let readyAt: number | undefined;
  let closed = false;
  let engineDurationSec = Number.NaN;
  /** In seconds of content. */
  let lastSeek: { toSec: number; at: number } | undefined;
  /** Where a seek goes on to in the content, after ads of the device. */
  let heldSec: number | undefined;

  const whileOpen =
    <Args extends unknown[]>(listener: (...args: Args) => void) =>
    (...args: Args) => {
      if (!closed) listener(...args);
    };

  const engine = options.createEngine({
    onTime: whileOpen(timeReported),
    onPlayingChange: whileOpen(playingChanged),
    onInterrupted: whileOpen(interrupted),
    onEnded: whileOpen(ended),
    onError: whileOpen((code) => fail({ kind: "engine", code, canRetry: true })),
    onTracks: whileOpen(options.onTracks),
    onAdEvent: whileOpen(adReported),
  });

  const guard = live
    ? undefined
    : createScreenGuard({
        timers,
        engine: () => engine,
        source,
        breaks,
        markers: descriptor?.markers,
        streamPos: navigator.streamSec,
        pendingTarget: () => pendingTarget(busy),
        wantPlay: () => busy.want,
        onStalled: () => fail({ kind: "engine", code: STALL_CODE, canRetry: true }),
        onReplay() {},
      });

  const ads = startClientAds();

  function startClientAds(): CsaiPlayback | undefined {
    const { mode, csai: settings, personalised = false } = descriptor?.ads ?? {};
    const config = mode === "csai" && settings && options.csai?.({ personalised });
    if (!config) return undefined;
    return createCsaiPlayback({
      config,
      settings,
      personalised,
      engine,
      timers,
      resumeSec: opening.startSec,
      durationSec: descriptor?.durationSec,
      prerollCap: options.prerollCap,
      autoplayed: options.autoplayed,
      onState: whileOpen((ad, canSkipAd) => change({ ad: ad ?? null, canSkipAd })),
      onAdReport: whileOpen(report),
      onBreakDone: whileOpen(() => {
        if (heldSec !== undefined) goTo({ toSec: streamPositionFor(breaks, heldSec), sought: true });
        heldSec = undefined;
      }),
    });
  }

  const sinceReadyMs = () => (readyAt === undefined ? 0 : timers.now() - readyAt);
  const liveState = (positionSec: number) => liveStateOf(start, positionSec, sinceReadyMs() / 1000);
  const isOver = () => ["error", "ended", "idle"].includes(snapshot().status);

  function step(event: BusyEvent) {
    busy = busyStep(busy, event);
    guard?.busy(readyAt !== undefined && isBusy(busy));
  }

  function showIfOver() {
    if (snapshot().status === "buffering" && !isBusy(busy)) change({ status: "playing" });
  }

  /** The engine goes to a position of the stream. A place that was sought shows at once. */
  function goTo({ toSec, sought }: SeekRedirect) {
    if (sought) {
      step({ type: "seek", to: toSec, live });
      change({ positionSec: matchTime(breaks, toSec), ...(isBusy(busy) && { status: "buffering" }) });
    }
    engine.seek(toSec);
  }

  function seekLive(sec: number) {
    const toSec = clampLiveSeek(start, sec, sinceReadyMs() / 1000);
    lastSeek = { toSec, at: timers.now() };
    navigator.start(toSec);
    goTo({ toSec, sought: true });
    change({ positionSec: toSec, liveState: liveState(toSec) });
  }

  function seekTo(sec: number) {
    if (readyAt === undefined || ["loading", "buffering", "error"].includes(snapshot().status)) return;
    if (live) {
      seekLive(sec);
      return;
    }
    if (ads?.inBreak()) return;
    const toSec = clampSeek(sec, snapshot().durationSec);
    lastSeek = { toSec, at: timers.now() };
    const cueSec = ads?.seekThrough(navigator.contentSec(), toSec);
    heldSec = cueSec === undefined ? undefined : toSec;
    const streamSec = navigator.seek(cueSec ?? toSec);
    if (navigator.isHeld()) return;
    serverAds.left();
    goTo({ toSec: streamSec, sought: true });
  }

  function settleInBreak() {
    if (!ads?.inBreak() || pendingTarget(busy) === undefined) return;
    step({ type: "settle" });
    showIfOver();
  }

  function adReported(event: EngineAdEvent) {
    ads?.onAdEvent(event);
    settleInBreak();
  }

  function playingChanged(playing: boolean) {
    if (isOver()) return;
    step({ type: "playing", playing });
    if (playing) {
      settleInBreak();
      change({ status: isBusy(busy) ? "buffering" : "playing" });
    } else if (readyAt !== undefined) change({ status: busy.want ? "buffering" : "paused" });
  }

  function interrupted() {
    if (isOver() || readyAt === undefined || !busy.want) return;
    step({ type: "interrupted" });
    engine.pause();
    options.onPause();
    change({ status: "paused" });
  }

  function liveTimeReported(sec: number) {
    const positionSec = pendingTarget(busy) ?? sec;
    navigator.start(positionSec);
    change({ positionSec, liveState: liveState(positionSec) });
  }

  function timeReported(streamSec: number, durationSec: number) {
    if (isOver() || ads?.inBreak()) return;
    step({ type: "time", position: streamSec });
    showIfOver();
    if (live) {
      liveTimeReported(streamSec);
      return;
    }
    if (durationSec > 0 && Number.isFinite(durationSec)) engineDurationSec = durationSec;
    const lengthSec = contentDuration(descriptor ?? {}, breaks, engineDurationSec);
    const movedSec = readyAt === undefined ? undefined : guard?.time(streamSec, engineDurationSec);
    if (movedSec !== undefined) {
      navigator.start(streamPositionFor(breaks, movedSec));
      change({ positionSec: movedSec, durationSec: lengthSec });
      return;
    }
    const redirect = navigator.reached(streamSec);
    const contentSec = navigator.contentSec();
    ads?.contentTime(contentSec, lengthSec);
    serverAds.step({
      breaks,
      seenIds: navigator.seenIds,
      streamSec,
      durationSec: lengthSec,
      isPlaying: snapshot().status === "playing",
    });
    if (redirect) {
      goTo(redirect);
      return;
    }
    if (lastSeek && Math.abs(lastSeek.toSec - contentSec) <= REACHED_SEC) lastSeek = undefined;
    const targetSec = pendingTarget(busy);
    const positionSec = targetSec === undefined ? contentSec : matchTime(breaks, targetSec);
    const ad = navigator.ad();
    change({ positionSec, durationSec: lengthSec, ad, canSkipAd: ad?.kind === "ad" && ad.skippable });
    if (readyAt !== undefined) onContentTime(Math.min(positionSec, contentSec));
  }

  function ended() {
    const isFresh = lastSeek !== undefined && timers.now() - lastSeek.at < EARLY_END_MS;
    const seeking = pendingTarget(busy) !== undefined || isFresh;
    const end = guard?.ended({ seeking, contentSec: navigator.contentSec() }) ?? "ended";
    step({ type: "settle" });
    step({ type: "want", play: false });
    serverAds.ended();
    options.onEnded(end);
  }

  function fail(error: PlayerError) {
    const originSec = live ? undefined : seekOrigin(busy);
    lastSeek = undefined;
    step({ type: "settle" });
    step({ type: "want", play: false });
    engine.pause();
    if (originSec !== undefined) change({ positionSec: matchTime(breaks, originSec) });
    onFailed(error);
  }

  async function play() {
    step({ type: "want", play: true });
    try {
      await engine.play();
    } catch {
      if (closed) return;
      step({ type: "want", play: false });
      change({ status: "paused" });
    }
  }

  return {
    engine,
    isReady: () => readyAt !== undefined,
    inClientBreak: () => ads?.inBreak() === true,
    /** Loads the stream with the ads before it. Rejects when it can't be played. */
    async load() {
      const prepared = ads?.prepare().catch(() => {});
      await engine.load(source);
      await prepared;
    },
    /** Plays from where the viewer starts. */
    begin({ stored = true }: { stored?: boolean }) {
      const { startSec } = opening;
      const streamSec = streamPositionFor(breaks, startSec);
      readyAt = timers.now();
      navigator.start(streamSec);
      guard?.started(startSec, { stored });
      if (live) change({ positionSec: 0, liveState: liveState(0) });
      if (streamSec > 0) engine.seek(streamSec);
      return play();
    },
    play,
    pause() {
      step({ type: "want", play: false });
      engine.pause();
      options.onPause();
    },
    fail,
    seekTo,
    seekBy(deltaSec: number) {
      const isChained = lastSeek !== undefined && timers.now() - lastSeek.at < SEEK_ADD_UP_MS;
      seekTo((isChained && lastSeek ? lastSeek.toSec : snapshot().positionSec) + deltaSec);
    },
    startOver() {
      if (start.kind === "live" && snapshot().liveState?.canStartOver) seekTo(-start.live.liveEdgeOffsetSec);
    },
    goLive() {
      if (live) seekTo(sinceReadyMs() / 1000);
    },
    skipAd() {
      if (!snapshot().canSkipAd) return;
      if (ads?.inBreak()) {
        ads.skip();
        return;
      }
      const redirect = navigator.skip();
      serverAds.skipped();
      if (redirect) goTo(redirect);
    },
    async close() {
      closed = true;
      guard?.close();
      ads?.close();
      await engine.destroy();
    },
  };
}

export type PlayingStream = ReturnType<typeof createPlayingStream>;
