import type { EngineAdBreak, EngineCallbacks, PlayerEngine } from "vyx-common/models/playback";
import type { Attributes, TelemetryPort } from "vyx-common/models/ports";
import { clamp } from "vyx-common/models/values";
import type {
  NativeAdBreak,
  NativeError,
  NativePlayer,
} from "../../platform/native-player/native-player-port";
import { isNearEnd } from "../../platform/video/video-player-playback";
import { asEngineTracks, languagesOf, matchingTrack } from "./engine-tracks";
import { createStreamClock } from "./stream-clock";

export const NATIVE_ERROR_EVENT = "player.native.error";
export const NATIVE_REBUFFER_EVENT = "player.native.rebuffer";
export const NATIVE_AD_ERROR_EVENT = "player.native.ad_error";

const NATIVE_TIMES = { start: 0, end: -1 } as const;

export const nativeAdBreak = ({ id, position, ads = [] }: EngineAdBreak): NativeAdBreak => ({
  id,
  timeSec: typeof position === "number" ? Math.max(0, position) : NATIVE_TIMES[position],
  ads: ads.map(({ url, mimeType }) => ({ uri: url, ...(mimeType && { mimeType }) })),
});

export const nativeErrorAttrs = ({ code, domain, nativeCode, httpStatus }: NativeError): Attributes => ({
  "player.engine": "native",
  "error.code": code,
  "error.domain": domain,
  "error.native_code": String(nativeCode),
  ...(httpStatus !== undefined && { "http.response.status_code": String(httpStatus) }),
});

/** The engine over the player module, which also plays ads. */
export function createNativeAdapter(
  player: NativePlayer,
  callbacks: EngineCallbacks,
  telemetry?: TelemetryPort,
): PlayerEngine {
  const clock = createStreamClock();
  let loaded = false;
  let live = false;
  let played = false;
  let wanted = false;
  let isPlaying = false;

  function record(kind: keyof TelemetryPort, name: string, attributes: Attributes) {
    try {
      telemetry?.[kind](name, attributes);
    } catch {
      // Playback goes on without it.
    }
  }

  const durationOf = (seconds: number) => (seconds < 0 ? Number.POSITIVE_INFINITY : seconds);
  const isRebuffer = () => isPlaying && wanted && played && !isNearEnd(player.currentTime, player.duration);

  const subscriptions = [
    player.addListener("time", ({ currentTime, duration }) => {
      played ||= loaded && isPlaying;
      callbacks.onTime?.(clock.position(currentTime), durationOf(duration));
    }),
    player.addListener("playingChange", (event) => {
      if (!event.isPlaying && isRebuffer()) {
        const attributes = { "player.engine": "native", "player.live": String(live) };
        record("recordEvent", NATIVE_REBUFFER_EVENT, attributes);
      }
      isPlaying = event.isPlaying;
      played ||= loaded && isPlaying;
      callbacks.onPlayingChange?.(isPlaying);
    }),
    player.addListener("error", (error) => {
      wanted = false;
      record("recordError", NATIVE_ERROR_EVENT, nativeErrorAttrs(error));
      callbacks.onError?.("PLAYBACK");
    }),
    player.addListener("interrupted", () => {
      wanted = false;
      callbacks.onInterrupted?.();
    }),
    player.addListener("resumed", () => callbacks.onResumed?.()),
    player.addListener("ended", () => {
      if (!played) return;
      wanted = false;
      callbacks.onEnded?.();
    }),
    player.addListener("tracks", () => callbacks.onTracks?.()),
    player.addListener("adBreakDue", ({ breakId }) => callbacks.onAdEvent?.({ type: "due", breakId })),
    player.addListener("adStart", ({ breakId, adIndex: index }) =>
      callbacks.onAdEvent?.({ type: "adStart", breakId, index }),
    ),
    player.addListener("adProgress", ({ breakId, adIndex: index, positionSec, durationSec }) =>
      callbacks.onAdEvent?.({ type: "adProgress", breakId, index, positionSec, durationSec }),
    ),
    player.addListener("adEnd", ({ breakId, adIndex: index }) =>
      callbacks.onAdEvent?.({ type: "adEnd", breakId, index }),
    ),
    player.addListener("adError", ({ breakId, adIndex: index, error }) => {
      record("recordError", NATIVE_AD_ERROR_EVENT, nativeErrorAttrs(error));
      callbacks.onAdEvent?.({ type: "adError", breakId, index, code: error.code });
    }),
    player.addListener("adBreakEnd", ({ breakId }) => callbacks.onAdEvent?.({ type: "breakEnd", breakId })),
  ];

  return {
    async load(source) {
      loaded = false;
      played = false;
      clock.loading(source);
      await player.load({ uri: source.streamUrl, live: source.live === true });
      loaded = true;
      live = source.live === true;
      clock.loaded(source, player.currentTime, player.duration);
      callbacks.onTime?.(source.startSec ?? 0, durationOf(player.duration));
    },
    async play() {
      wanted = true;
      try {
        await player.play();
      } catch (error) {
        wanted = false;
        throw error;
      }
    },
    pause() {
      wanted = false;
      player.pause();
    },
    setMuted: (muted) => player.setMuted(muted),
    setVolume: (volume) => player.setVolume(clamp(volume, 0, 1)),
    seek: (sec) => player.seek(clock.seekTarget(sec, () => player.currentTime)),
    audioLanguages: () => languagesOf(player.audioTracks()),
    selectAudioLanguage(language) {
      const track = player.audioTracks().find((candidate) => candidate.language === language);
      if (track) player.selectAudioTrack(track.id);
    },
    audioTracks: () => asEngineTracks(player.audioTracks()),
    selectAudioTrack(wantedTrack) {
      const track = matchingTrack(player.audioTracks(), wantedTrack);
      if (track) player.selectAudioTrack(track.id);
    },
    textTracks: () => asEngineTracks(player.textTracks()),
    selectTextTrack(wantedTrack) {
      const track = matchingTrack(player.textTracks(), wantedTrack);
      if (track || !wantedTrack) player.selectTextTrack(track?.id ?? null);
    },
    setRate: (rate) => player.setRate(rate),
    setMaxHeight: (pixels) => player.setMaxHeight(pixels ?? null),
    scheduleAdBreaks(breaks) {
      if (breaks.length > 0) player.scheduleAdBreaks(breaks.map(nativeAdBreak));
    },
    dropAdBreak: (id) => player.dropAdBreak(id),
    skipAd: () => player.skipAd(),
    async destroy() {
      for (const subscription of subscriptions) subscription.remove();
      player.destroy();
    },
  };
}
