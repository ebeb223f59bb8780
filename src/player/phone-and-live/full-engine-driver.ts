import { matchTime } from "vyx-common/models/ads";
import {
  atLiveEdge,
  BUSY_IDLE,
  type BusyEvent,
  type BusyState,
  behindLiveSec,
  busyStep,
  canSeek,
  clampSeek,
  goLivePosition,
  heldAt,
  isBusy,
  type LiveDescriptor,
  type PlayerEngine,
  pendingTarget,
  startPosition,
} from "vyx-common/models/playback";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import type { DeviceAdState } from "../chrome/chrome-rules";
import { createStreamEngine, type DeviceAdsOptions, type StreamEngineOptions } from "../stream/stream-engine";
import { createTitlePosition } from "../stream/title-position";
import { type ChannelProgrammesOptions, createChannelProgrammes } from "./channel-programmes";
import { isOnAir, type PlayingMedia, sourceOf, trackingOf } from "./playing-media";

const LIVE_CLOCK_MS = 1000;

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
  choice: StreamEngineOptions["choice"];
  timers: Timers;
  deviceAds?: DeviceAdsOptions;
  /** Sends the viewer's position to the service at once. */
  beatNow(): void;
  /**
   * Seconds of the title or, on a channel, of the programme that was started over or paused, with the time at which that
   * began; undefined at the live edge.
   */
  onPosition(sec?: number, onAirSince?: string): void;
  /** What a channel shows now and next. */
  readProgrammes: ChannelProgrammesOptions["read"];
  onTracks(): void;
  /** Playback has stopped without the viewer's doing. */
  onStopped(): void;
  onEnded(): void;
  /** The viewer presses Play after the end. Returns false when the same title is to play again. */
  onPlayAfterEnd(): boolean;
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
  const { media, choice, timers, deviceAds } = options;
  const { vod, live } = media;
  const source = sourceOf(media);
  const tracked = trackingOf(media, choice.kind);
  const { breaks } = tracked;
  const changes = createListeners();
  let state = BEFORE;
  let joinedAt: number | undefined;
  let isInProgramme = live !== undefined && media.startSec !== undefined;
  let stopClock: Unsubscribe = () => {};

  const stream = createStreamEngine({
    choice,
    source,
    tracked,
    deviceAds,
    onTime: timeReported,
    onPlayingChange(playing) {
      if (playing && !state.hasPlayed) change({ hasPlayed: true });
      step({ type: "playing", playing });
    },
    onInterrupted: interrupted,
    onResumed: resume,
    onEnded: ended,
    onTracks: options.onTracks,
    onError: fail,
    onDeviceAd: (deviceAd) => change({ deviceAd }),
    onSeekResumed: showSeek,
    onSeekSettled: () => step({ type: "settle" }),
  });
  const { navigator, engine } = stream;
  const programmes =
    live && createChannelProgrammes({ live, read: options.readProgrammes, onChange: changes.emit });

  const titlePosition =
    vod &&
    createTitlePosition({
      stream,
      timers,
      source,
      markers: vod.markers,
      pendingTarget: () => pendingTarget(state.busy),
      wantPlay: () => state.busy.want,
      onStalled: fail,
      onReplay() {
        change({ busy: { ...BUSY_IDLE, at: 0 }, streamSec: 0 });
        options.onStopped();
      },
    });

  function change(next: Partial<FullEngineState>) {
    state = { ...state, ...next };
    changes.emit();
  }

  function step(event: BusyEvent) {
    const busy = busyStep(state.busy, event);
    if (busy === state.busy) return;
    change({ busy });
    titlePosition?.busy(joinedAt !== undefined && isBusy(busy));
  }

  const durationSec = () => tracked.durationSec(state.engineDurationSec);
  const savedSec = () => titlePosition?.placeAt(matchTime(breaks, heldAt(state.busy) ?? state.streamSec));

  function tellPlace() {
    const placeSec = savedSec();
    if (placeSec !== undefined) options.onPosition(placeSec);
  }

  function tellPlaceInProgramme() {
    const programme = isInProgramme ? programmes?.current() : undefined;
    if (programme) options.onPosition(state.streamSec - programme.startSec, programme.start);
  }

  function leaveProgramme() {
    isInProgramme = false;
    options.onPosition(undefined);
  }

  function fail() {
    if (!stream.end()) return;
    // The target of a seek may be what can't be played: until it is reached, the viewer is where the picture was.
    step({ type: "settle" });
    tellPlace();
    options.onFailure();
  }

  async function play() {
    if (state.hasEnded && options.onPlayAfterEnd()) return;
    step({ type: "want", play: true });
    if (state.hasEnded) goTo(0);
    try {
      await engine()?.play();
    } catch {
      if (!stream.isOver()) step(PAUSED);
    }
  }

  /** What is on air runs on meanwhile. */
  function stay(event: BusyEvent) {
    step(event);
    engine()?.pause();
    options.beatNow();
    isInProgramme = live !== undefined;
    tellPlaceInProgramme();
  }

  const pause = () => stay(PAUSED);

  function resume() {
    titlePosition?.accepted();
    const atSec = heldAt(state.busy) ?? state.streamSec;
    if (isOnAir(media) && atLiveEdge(behindLiveSec(elapsedSec(), atSec))) leaveProgramme();
    void play();
  }

  /** Shows a place at once, while the engine is on its way there. */
  function showSeek(toSec: number, isLive = false) {
    change({ hasEnded: false });
    step({ type: "seek", to: toSec, live: isLive });
  }

  function goTo(toSec: number, isLive = false) {
    showSeek(toSec, isLive);
    engine()?.seek(toSec);
  }

  function timeReported(streamSec: number, engineDurationSec: number) {
    // A headset's Play begins anew by itself, before anybody knows what it is to lead to.
    if (state.hasEnded) return;
    if (titlePosition?.time(streamSec, engineDurationSec) !== undefined) {
      change({ engineDurationSec, streamSec: navigator.streamSec() });
      return;
    }
    if (stream.reached(streamSec)) return;
    step({ type: "time", position: streamSec });
    change({ streamSec, engineDurationSec });
    // A stream that restarts by itself mustn't reset the viewer's position.
    if (joinedAt !== undefined && state.busy.want) titlePosition?.watched();
    tellPlace();
    if (programmes && joinedAt !== undefined) {
      programmes.reached(streamSec);
      tellPlaceInProgramme();
    }
  }

  function interrupted() {
    if (!state.busy.want) return;
    stay({ type: "interrupted" });
    options.onStopped();
  }

  function startOver() {
    const programme = programmes?.current();
    if (!programme || !engine() || !canSeek(state.busy)) return;
    isInProgramme = true;
    options.onPosition(0, programme.start);
    goTo(programme.startSec, true);
  }

  function channelEnded() {
    // What is on air has no end: its stream broke off.
    if (isOnAir(media)) {
      fail();
      return;
    }
    pause();
    startOver();
    options.onStopped();
  }

  function ended() {
    if (live) channelEnded();
    if (!titlePosition?.ended(pendingTarget(state.busy) !== undefined)) return;
    options.onEnded();
    change({ hasEnded: true, busy: { ...BUSY_IDLE, at: state.busy.at } });
  }

  function joinChannel(player: PlayerEngine) {
    programmes?.loaded(state.engineDurationSec);
    const programme = programmes?.current();
    if (programme && !vod && media.startSec !== undefined) player.seek(programme.startSec + media.startSec);
    stopClock = timers.every(LIVE_CLOCK_MS, () => change({ elapsedSec: elapsedSec() }));
  }

  const elapsedSec = () => (joinedAt === undefined ? 0 : Math.max(0, (timers.now() - joinedAt) / 1000));

  return {
    state: () => state,
    subscribe: changes.add,
    engine,
    breaks,
    durationSec,
    /** What the viewer of a channel sees; undefined where that isn't known. */
    programme: () => programmes?.current(),
    /** Where the viewer is in a title, once playback has reached its start. */
    savedSec,
    async open() {
      try {
        const startSec = media.vod
          ? startPosition(media.start.sec, media.vod.resumeSec, media.vod.durationSec ?? 0, media.start)
          : 0;
        const player = await stream.load(startSec);
        if (!player) return;
        joinedAt = timers.now();
        if (titlePosition && media.vod) {
          titlePosition.start(startSec, media.start);
          change({ streamSec: navigator.streamSec() });
        } else joinChannel(player);
        player.setMuted(false);
        await play();
        if (stream.isOver()) return;
        change({ loaded: true });
        options.onTracks();
      } catch {
        fail();
      }
    },
    /** The viewer uses the controls, and so goes on from here. */
    accepted: () => titlePosition?.accepted(),
    togglePlay() {
      if (!state.loaded || isBusy(state.busy)) return;
      titlePosition?.accepted();
      if (state.busy.engine) pause();
      else resume();
    },
    resume,
    play,
    pause,
    /** To a place in a title; false when it can't be done now. */
    seekTo(toContentSec: number): boolean {
      if (!titlePosition || !engine() || !canSeek(state.busy) || stream.inDeviceBreak()) return false;
      const toSec = clampSeek(toContentSec, durationSec());
      titlePosition.accepted();
      titlePosition.sought(toSec);
      const streamSec = navigator.seek(stream.firstStop(toSec));
      if (navigator.isHeld()) return true;
      const hadEnded = state.hasEnded;
      goTo(streamSec);
      if (hadEnded) void play();
      return true;
    },
    startOver,
    updateChannel: (told: LiveDescriptor) => programmes?.update(told, elapsedSec()),
    /** False when it can't be done now. */
    goLive(): boolean {
      if (!live || !engine() || !canSeek(state.busy)) return false;
      leaveProgramme();
      goTo(goLivePosition(elapsedSec()), true);
      void play();
      return true;
    },
    skipAd: stream.skipAd,
    async close() {
      stopClock();
      titlePosition?.close();
      await stream.close();
    },
  };
}
