import { breaksOf, contentDuration, matchTime, streamPositionFor } from "vyx-common/models/ads";
import {
  BUSY_IDLE,
  isBusy,
  isPaused,
  type PlayerEngine,
  pendingTarget,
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
  playWanted,
  seekControls,
  seekFailed,
  seekRetargeted,
  seekSettled,
} from "vyx-common/tv";
import { createStreamEngine } from "../stream/stream-engine";
import { createTitlePosition } from "../stream/title-position";
import { initialPlayback, type TvEngineDriverOptions, type TvEngineState } from "./tv-engine-driver-options";

/** Plays one stream of a title, from its load until its end. */
export function createTvEngineDriver(options: TvEngineDriverOptions) {
  const { descriptor, start, choice, timers, beatNow } = options;
  const { durationSec, streamUrl } = descriptor;
  const breaks = breaksOf(descriptor);
  const changes = createListeners();
  const source = { streamUrl };
  const startSec = startPosition(start.sec, descriptor.resumeSec, durationSec ?? 0, start);
  let state = initialPlayback(startSec, durationSec);

  const stream = createStreamEngine({
    choice,
    source,
    tracked: {
      playerEngine: choice.kind,
      info: titleInfo(descriptor, options.titleId),
      live: false,
      breaks,
      durationSec: (engineSec) => contentDuration(descriptor, breaks, engineSec),
    },
    deviceAds: {
      ads: descriptor.ads,
      rules: options.adRules,
      timers,
      durationSec,
      prerollCap: options.prerollCap,
    },
    onTime: timeReported,
    onPlayingChange(isPlaying) {
      if (isPlaying) showPicture();
      control(enginePlaying(state.controls, isPlaying));
    },
    onInterrupted: interrupted,
    onResumed: resume,
    onEnded: ended,
    onTracks: options.onTracks,
    onError: () => finish(options.onBroken),
    onDeviceAd: (client) => change({ client }),
    onSeekResumed: (streamSec) => showSeek(matchTime(breaks, streamSec)),
    onSeekSettled: settleSeek,
  });
  const { navigator, engine } = stream;

  const titlePosition = createTitlePosition({
    stream,
    timers,
    source,
    markers: descriptor.markers,
    pendingTarget() {
      const targetSec = pendingTarget(state.controls.busy);
      return targetSec === undefined ? undefined : streamPositionFor(breaks, targetSec);
    },
    wantPlay: () => state.controls.busy.want,
    onStalled: fail,
    onReplay() {
      const { seek: _, ...controls } = state.controls;
      change({ controls: { ...controls, playing: false, position: 0, busy: BUSY_IDLE } });
      options.onStopped();
    },
  });

  function change(next: Partial<TvEngineState>) {
    state = { ...state, ...next };
    if (next.controls) titlePosition.busy(next.controls.phase === "ready" && isBusy(next.controls.busy));
    const positionSec = position();
    if (positionSec !== undefined) options.onPosition(positionSec);
    changes.emit();
  }

  const control = (controls: ControlsState) => {
    if (controls !== state.controls) change({ controls });
  };

  const position = () => titlePosition.placeAt(state.controls.position);

  function finish(emit: () => void) {
    if (!stream.end()) return;
    control(seekFailed(state.controls));
    emit();
  }

  function fail() {
    finish(options.onFailure);
  }

  async function play() {
    try {
      await engine()?.play();
    } catch {
      if (!stream.isOver()) control(playWanted(state.controls, false));
    }
  }

  function pause() {
    engine()?.pause();
    beatNow();
  }

  /** Shows a place at once, while the engine is on its way there. */
  const showSeek = (toSec: number) => control(seekControls(state.controls, toSec, timers.now()));

  function settleSeek() {
    control(seekSettled(state.controls));
  }

  function seekTo(toSec: number) {
    titlePosition.sought(toSec);
    const firstSec = stream.firstStop(toSec);
    const wantedSec = streamPositionFor(breaks, firstSec);
    const streamSec = navigator.seekStream(wantedSec);
    if (firstSec !== toSec || streamSec !== wantedSec) {
      control(seekRetargeted(state.controls, matchTime(breaks, streamSec)));
    }
    if (navigator.isHeld()) settleSeek();
    else engine()?.seek(streamSec);
  }

  function perform(effect: ControlEffect) {
    const { hasEnded } = state;
    if (hasEnded) change({ hasEnded: false });
    switch (effect.kind) {
      case "play":
        void play();
        break;
      case "pause":
        pause();
        break;
      case "seek":
        seekTo(effect.to);
        if (hasEnded) {
          control(playWanted(state.controls, true));
          void play();
        }
        break;
      case "stop":
        engine()?.pause();
        change({ exit: { kind: "leave" } });
        break;
      case "next":
        engine()?.pause();
        change({ exit: { kind: "next" } });
    }
  }

  function timeReported(streamSec: number, engineDurationSec: number) {
    // A stream that loads reports its beginning, wherever the viewer is to be, and so does one that a headset plays again.
    if (state.controls.phase === "loading" || state.hasEnded) return;
    const movedSec = titlePosition.time(streamSec, engineDurationSec);
    if (movedSec !== undefined) {
      showSeek(movedSec);
      return;
    }
    stream.reached(streamSec);
    if (navigator.isHeld()) settleSeek();
    const { phase, busy } = state.controls;
    // A stream that restarts by itself mustn't reset the viewer's position.
    if (phase === "ready" && busy.want) titlePosition.watched();
    const lengthSec = contentDuration(descriptor, breaks, engineDurationSec);
    change({
      controls: engineTime(state.controls, navigator.contentSec(), lengthSec),
      serverAd: navigator.ad(),
    });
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

  function resume() {
    if (state.controls.phase !== "ready") return;
    if (state.hasEnded) {
      options.onPlayAfterEnd();
      return;
    }
    titlePosition.accepted();
    control(playWanted(state.controls, true));
    perform({ kind: "play" });
  }

  function ended() {
    if (!titlePosition.ended(pendingTarget(state.controls.busy) !== undefined)) return;
    const { busy } = state.controls;
    const controls = { ...state.controls, playing: false, busy: { ...BUSY_IDLE, at: busy.at } };
    change({ hasEnded: true, controls });
  }

  function begin(player: PlayerEngine) {
    titlePosition.start(startSec, start);
    player.setMuted(false);
    control(controlsReady(state.controls, startSec, durationSec));
    options.onTracks();
    void play();
  }

  return {
    state: () => state,
    subscribe: changes.add,
    engine,
    /** Stays true while the viewer leaves: a paused film isn't resumed by that. */
    isPaused: () => state.controls.phase !== "loading" && isPaused(state.controls.busy),
    /** Where the viewer is, once playback has reached its start. */
    position,
    async open() {
      try {
        const player = await stream.load(startSec);
        if (player && state.controls.phase === "loading") begin(player);
      } catch {
        fail();
      }
    },
    /** True when the key or the press is used up. */
    step({ state: controls, effect, consumed }: ControlStep): boolean {
      if (effect?.kind === "seek" && stream.inDeviceBreak()) return consumed;
      control(controls);
      if (effect) perform(effect);
      return consumed;
    },
    showPicture() {
      if (!stream.isOver()) showPicture();
    },
    accepted: titlePosition.accepted,
    resume,
    skipAd: stream.skipAd,
    pause: () => engine()?.pause(),
    async close() {
      titlePosition.close();
      await stream.close();
    },
  };
}
