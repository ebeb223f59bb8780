import type {
  EngineAdBreak,
  EngineAdEvent,
  EngineCallbacks,
  EngineSource,
  EngineTrack,
  PlayerEngine,
} from "../playback";

const DEFAULT_AD_SEC = 30;

/** The engine's state; a caller may change it, for example `duration` or `autoStartAds`. */
export interface FakeEngineState {
  source: EngineSource | null;
  /** The engine's own clock, in seconds. */
  engineTime: number;
  /** The engine time of content position 0. */
  origin: number;
  position: number;
  duration: number;
  muted: boolean;
  volume: number;
  playing: boolean;
  /** Whether the viewer wants playback. */
  playWhenReady: boolean;
  destroyed: boolean;
  rate: number;
  maxHeight: number | undefined;
  audio: readonly EngineTrack[];
  text: readonly EngineTrack[];
  selectedAudio: EngineTrack | undefined;
  selectedText: EngineTrack | null;
  adBreaks: Map<string, EngineAdBreak>;
  /** The break at which the content is held. */
  held: string | null;
  ad: { breakId: string; index: number } | null;
  /** Whether an ad that comes on screen announces itself. */
  autoStartAds: boolean;
  contentStarted: boolean;
  /** The content has ended and waits for its last break. */
  endPending: boolean;
}

export interface FakePlayerEngine {
  engine: Required<PlayerEngine>;
  state: FakeEngineState;
  setTracks(audio: readonly EngineTrack[], text?: readonly EngineTrack[]): void;
  emitEngineTime(engineSec: number, durationSec?: number): void;
  emitEnded(): void;
  adFirstFrame(): void;
  adProgress(positionSec: number, durationSec?: number): void;
  adComplete(): void;
  adFail(code?: string): void;
  emitError(error: "PLAYBACK"): void;
  /** Another application takes the sound. */
  interrupt(options?: { stoppedFirst?: boolean }): void;
  focusGained(): void;
}

const initialState = (): FakeEngineState => ({
  source: null,
  engineTime: 0,
  origin: 0,
  position: 0,
  duration: Number.POSITIVE_INFINITY,
  muted: false,
  volume: 1,
  playing: false,
  playWhenReady: false,
  destroyed: false,
  rate: 1,
  maxHeight: undefined,
  audio: [],
  text: [],
  selectedAudio: undefined,
  selectedText: null,
  adBreaks: new Map(),
  held: null,
  ad: null,
  autoStartAds: true,
  contentStarted: false,
  endPending: false,
});

/** A player without a picture: time, ads and interruptions come when the caller says so. */
export function createFakePlayerEngine(callbacks: EngineCallbacks = {}): FakePlayerEngine {
  const state = initialState();

  const raise = (event: EngineAdEvent) => callbacks.onAdEvent?.(event);

  function setPlaying(playing: boolean) {
    state.playing = playing;
    callbacks.onPlayingChange?.(playing);
  }

  function showAd(breakId: string, index: number) {
    state.ad = { breakId, index };
    if (state.autoStartAds) raise({ type: "adStart", breakId, index });
  }

  function enter(adBreak: EngineAdBreak | undefined) {
    if (!adBreak) return;
    state.held = adBreak.id;
    if (adBreak.ads?.length) showAd(adBreak.id, 0);
    else raise({ type: "due", breakId: adBreak.id });
  }

  function endContent() {
    state.endPending = false;
    state.playing = false;
    callbacks.onEnded?.();
  }

  function releaseContent() {
    state.ad = null;
    state.held = null;
  }

  function nextAd() {
    if (!state.ad) return;
    const { breakId, index } = state.ad;
    const ads = state.adBreaks.get(breakId)?.ads ?? [];
    if (index + 1 < ads.length) {
      showAd(breakId, index + 1);
      return;
    }
    state.adBreaks.delete(breakId);
    releaseContent();
    raise({ type: "breakEnd", breakId });
    if (state.endPending) endContent();
  }

  const breakAt = (position: EngineAdBreak["position"]) =>
    [...state.adBreaks.values()].find((adBreak) => adBreak.position === position);

  function crossedPosition(from: number, to: number): number | undefined {
    const crossed = [...state.adBreaks.values()]
      .map((adBreak) => adBreak.position)
      .filter((position) => typeof position === "number")
      .filter((position) => position > from && position <= to);
    return crossed.length > 0 ? Math.min(...crossed) : undefined;
  }

  const engine: Required<PlayerEngine> = {
    async load(source) {
      state.source = source;
      state.origin = source.live ? state.engineTime : 0;
      state.position = 0;
      callbacks.onTime?.(0, state.duration);
    },
    async play() {
      state.playWhenReady = true;
      setPlaying(true);
      if (state.contentStarted) return;
      state.contentStarted = true;
      enter(breakAt("start"));
    },
    pause() {
      state.playWhenReady = false;
      setPlaying(false);
    },
    setMuted(muted) {
      state.muted = muted;
    },
    setVolume(volume) {
      state.volume = volume;
    },
    seek(sec) {
      state.engineTime = state.origin + sec;
      state.position = sec;
      callbacks.onTime?.(sec, state.duration);
      if (state.playing) callbacks.onPlayingChange?.(true);
      if (state.ad) return;
      state.held = null;
      enter(breakAt(sec));
    },
    audioLanguages: () => [...new Set(state.audio.flatMap((track) => track.language || []))],
    selectAudioLanguage(language) {
      state.selectedAudio = state.audio.find((track) => track.language === language);
    },
    audioTracks: () => [...state.audio],
    selectAudioTrack(track) {
      state.selectedAudio = track;
    },
    textTracks: () => [...state.text],
    selectTextTrack(track) {
      state.selectedText = track;
    },
    setRate(rate) {
      state.rate = rate;
    },
    setMaxHeight(pixels) {
      state.maxHeight = pixels;
    },
    scheduleAdBreaks(breaks) {
      for (const adBreak of breaks) {
        state.adBreaks.set(adBreak.id, adBreak);
        if (state.held === adBreak.id && !state.ad && adBreak.ads?.length) showAd(adBreak.id, 0);
      }
    },
    dropAdBreak(id) {
      state.adBreaks.delete(id);
      if (state.held !== id) return;
      releaseContent();
      if (state.endPending) endContent();
    },
    skipAd: nextAd,
    async destroy() {
      state.destroyed = true;
      state.playing = false;
    },
  };

  return {
    engine,
    state,
    setTracks(audio, text = []) {
      state.audio = audio;
      state.text = text;
      callbacks.onTracks?.();
    },
    emitEngineTime(engineSec, durationSec = state.duration) {
      if (state.held) return;
      const reached = Math.max(0, engineSec - state.origin);
      const crossed = crossedPosition(state.position, reached);
      state.position = crossed ?? reached;
      state.engineTime = state.origin + state.position;
      callbacks.onTime?.(state.position, durationSec);
      if (crossed !== undefined) enter(breakAt(crossed));
    },
    emitEnded() {
      const lastBreak = state.held ? undefined : breakAt("end");
      if (!lastBreak) {
        endContent();
        return;
      }
      state.endPending = true;
      enter(lastBreak);
    },
    adFirstFrame() {
      if (state.ad) raise({ type: "adStart", ...state.ad });
    },
    adProgress(positionSec, durationSec) {
      if (!state.ad) return;
      const scheduled = state.adBreaks.get(state.ad.breakId)?.ads?.[state.ad.index]?.durationSec;
      raise({
        type: "adProgress",
        ...state.ad,
        positionSec,
        durationSec: durationSec ?? scheduled ?? DEFAULT_AD_SEC,
      });
    },
    adComplete() {
      if (!state.ad) return;
      raise({ type: "adEnd", ...state.ad });
      nextAd();
    },
    adFail(code = "AD_MEDIA") {
      if (!state.ad) return;
      raise({ type: "adError", ...state.ad, code });
      nextAd();
    },
    emitError: (error) => callbacks.onError?.(error),
    interrupt({ stoppedFirst = false } = {}) {
      if (!state.playWhenReady) return;
      state.playing = false;
      if (stoppedFirst) callbacks.onPlayingChange?.(false);
      callbacks.onInterrupted?.();
      if (!stoppedFirst) callbacks.onPlayingChange?.(false);
    },
    focusGained() {
      if (state.playWhenReady && !state.playing) setPlaying(true);
    },
  };
}
