import { breaksOf, contentDuration, matchTime, streamPositionFor } from "vyx-common/models/ads";
import {
  BUSY_IDLE,
  createAdBreakNavigator,
  createScreenGuard,
  type EngineAdEvent,
  isBusy,
  type PlayerEngine,
  pendingTarget,
  type SeekRedirect,
  startPosition,
  titleInfo,
} from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import {
  type ControlEffect,
  type ControlStep,
  type ControlsState,
  controlsReady,
  enginePlaying,
  engineTime,
  interruptedStep,
  PLAYBACK_NOTICE,
  type PlayerNotice,
  playWanted,
  seekControls,
  seekFailed,
  seekRetargeted,
  seekSettled,
} from "vyx-common/tv";
import { type ScreenCsai, startScreenCsai } from "../ads/screen-csai";
import { createPlaybackTracking } from "../analytics/playback-tracking";
import { trackedEngine } from "../analytics/tracked-engine";
import { initialPlayback, type TvEngineDriverOptions, type TvEngineState } from "./tv-engine-driver-options";

/** Plays one stream of a title, from its load until its end. */
export function createTvEngineDriver(options: TvEngineDriverOptions) {
  const { grant, start, choice, timers, beatNow } = options;
  const { descriptor, streamUrl } = grant;
  const { durationSec } = descriptor;
  const breaks = breaksOf(descriptor);
  const navigator = createAdBreakNavigator(breaks);
  const changes = createListeners();
  const source = { streamUrl };
  let engine: PlayerEngine | undefined;
  let ads: ScreenCsai | undefined;
  let startSec = startPosition(start.sec, descriptor.resumeSec, durationSec ?? 0, start);
  /** Until playback has reached its start, its position says nothing about the viewer's. */
  let hasStarted = false;
  /** Nothing that the engine says counts any more. */
  let isOver = false;
  let state = initialPlayback(startSec, durationSec);

  const guard = createScreenGuard({
    timers,
    engine: () => engine,
    source,
    breaks,
    markers: descriptor.markers,
    streamPos: navigator.streamSec,
    pendingTarget() {
      const targetSec = pendingTarget(state.controls.busy);
      return targetSec === undefined ? undefined : streamPositionFor(breaks, targetSec);
    },
    wantPlay: () => state.controls.busy.want,
    onStalled: () => end(PLAYBACK_NOTICE),
    onReplay: replay,
  });

  const tracked = {
    playerEngine: choice.kind,
    info: titleInfo(descriptor, grant.titleId),
    live: false,
    breaks,
    durationSec: (engineSec: number) => contentDuration(descriptor, breaks, engineSec),
  };
  const tracking = createPlaybackTracking(tracked);

  function change(next: Partial<TvEngineState>) {
    state = { ...state, ...next };
    if (next.controls) guard.busy(next.controls.phase === "ready" && isBusy(next.controls.busy));
    changes.emit();
  }

  const control = (controls: ControlsState) => {
    if (controls !== state.controls) change({ controls });
  };

  const position = () => (hasStarted ? state.controls.position : undefined);

  /** The first report of trouble counts, for one broken stream may cause several. */
  function finish(emit: () => void) {
    if (isOver) return;
    control(seekFailed(state.controls));
    isOver = true;
    emit();
  }

  const end = (notice: PlayerNotice) => finish(() => options.onEnded(notice, position()));

  const fail = () =>
    finish(() => {
      if (!options.onFailure(position())) options.onEnded(PLAYBACK_NOTICE, position());
    });

  async function play() {
    try {
      await engine?.play();
    } catch {
      if (!isOver) control(playWanted(state.controls, false));
    }
  }

  function pause() {
    engine?.pause();
    beatNow();
  }

  /** Shows a place at once, while the engine is on its way there. */
  const showSeek = (toSec: number) => control(seekControls(state.controls, toSec, timers.now()));

  function take(redirect: SeekRedirect | undefined) {
    if (!redirect) return;
    if (redirect.sought) showSeek(matchTime(breaks, redirect.toSec));
    engine?.seek(redirect.toSec);
  }

  function seekTo(toSec: number) {
    const firstSec = ads ? ads.seek(navigator.contentSec(), toSec) : toSec;
    const wantedSec = streamPositionFor(breaks, firstSec);
    const streamSec = navigator.seekStream(wantedSec);
    if (firstSec !== toSec || streamSec !== wantedSec) {
      control(seekRetargeted(state.controls, matchTime(breaks, streamSec)));
    }
    if (navigator.isHeld()) control(seekSettled(state.controls));
    else engine?.seek(streamSec);
  }

  function perform(effect: ControlEffect) {
    switch (effect.kind) {
      case "play":
        void play();
        break;
      case "pause":
        pause();
        break;
      case "seek":
        seekTo(effect.to);
        break;
      case "stop":
        engine?.pause();
        change({ exit: { kind: "leave" } });
        break;
      case "next":
        engine?.pause();
        if (descriptor.next) change({ exit: { kind: "next", episodeId: descriptor.next.episodeId } });
    }
  }

  function timeReported(reportedSec: number, engineDurationSec: number) {
    // A stream that loads reports its beginning, wherever the viewer is to be.
    if (state.controls.phase === "loading") return;
    const movedSec = guard.time(reportedSec, engineDurationSec);
    if (movedSec !== undefined) {
      startSec = movedSec;
      hasStarted = false;
      showSeek(movedSec);
    }
    take(navigator.reached(reportedSec));
    if (navigator.isHeld()) control(seekSettled(state.controls));
    const contentSec = navigator.contentSec();
    const { phase, busy } = state.controls;
    // A stream that went back to its beginning by itself doesn't take the viewer's place there.
    hasStarted ||= phase === "ready" && busy.want && contentSec >= startSec - 1;
    const lengthSec = contentDuration(descriptor, breaks, engineDurationSec);
    change({ controls: engineTime(state.controls, contentSec, lengthSec), serverAd: navigator.ad() });
  }

  function playingChanged(isPlaying: boolean) {
    if (isPlaying) showPicture();
    ads?.watching(isPlaying);
    if (isPlaying && ads?.inBreak()) control(seekSettled(state.controls));
    control(enginePlaying(state.controls, isPlaying));
  }

  function showPicture() {
    if (state.hasPicture) return;
    change({ hasPicture: true });
    options.onFirstPicture();
  }

  function interrupted() {
    const step = interruptedStep(state.controls);
    if (!step.effect) return;
    control(step.state);
    pause();
    options.onStopped();
  }

  function replay() {
    hasStarted = false;
    startSec = 0;
    const { seek: _, ...controls } = state.controls;
    change({ controls: { ...controls, playing: false, position: 0, busy: BUSY_IDLE } });
    options.onStopped();
  }

  function ended() {
    const seeking = pendingTarget(state.controls.busy) !== undefined;
    if (guard.ended({ seeking, contentSec: navigator.contentSec() }) === "replay") return;
    change({ controls: { ...state.controls, phase: "stopped" }, exit: { kind: "leave" } });
  }

  function adReported(event: EngineAdEvent) {
    ads?.onAdEvent(event);
    if (ads?.inBreak()) control(seekSettled(state.controls));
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
      onAdEvent: whileOn(adReported),
    };
    return trackedEngine(tracked, choice.engine, callbacks, tracking);
  }

  function begin(player: PlayerEngine) {
    const streamSec = streamPositionFor(breaks, startSec);
    navigator.start(streamSec);
    guard.started(startSec, { stored: start.stored });
    if (streamSec > 0) player.seek(streamSec);
    player.setMuted(false);
    control(controlsReady(state.controls, startSec, durationSec));
    options.onTracks();
    void play();
  }

  return {
    state: () => state,
    subscribe: changes.add,
    engine: () => engine,
    /** Where the viewer is, once playback has reached its start. */
    position,
    async open() {
      try {
        const player = openEngine();
        engine = player;
        ads = startScreenCsai({
          ads: descriptor.ads,
          engineKind: choice.kind,
          engine: player,
          rules: options.adRules,
          timers,
          resumeSec: startSec,
          durationSec,
          prerollCap: options.prerollCap,
          onState: whileOn((client) => change({ client })),
          onAdReport: tracking.adEvent,
          onSeek: whileOn(showSeek),
        });
        const prepared = ads?.prepare();
        await player.load(source);
        await prepared;
        if (!isOver && state.controls.phase === "loading") begin(player);
      } catch {
        end(PLAYBACK_NOTICE);
      }
    },
    /** True when the key or the press is used up. */
    step({ state: controls, effect, consumed }: ControlStep): boolean {
      if (effect?.kind === "seek" && ads?.inBreak()) return consumed;
      control(controls);
      if (effect) perform(effect);
      return consumed;
    },
    showPicture: whileOn(showPicture),
    skipAd() {
      if (navigator.ad()) take(navigator.skip());
      else ads?.skip();
    },
    pause: () => engine?.pause(),
    async close() {
      isOver = true;
      guard.close();
      ads?.close();
      const closed = engine;
      engine = undefined;
      await closed?.destroy();
    },
  };
}

export type TvEngineDriver = ReturnType<typeof createTvEngineDriver>;
