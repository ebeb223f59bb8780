import type { EngineCallbacks, PlayerEngine } from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";
import { timers as platformTimers } from "../../platform/timers";
import { createPlayback } from "../../platform/video/video-player-playback";
import type { VideoPlayer } from "../../platform/video/video-player-port";
import { videoSource } from "../../platform/video/video-player-source";
import { asEngineTracks, languagesOf, matchingTrack } from "./engine-tracks";
import { createStreamClock } from "./stream-clock";

const TIME_UPDATE_SEC = 0.25;

/** The engine over the platform's own video player. */
export function createStandardAdapter(
  player: VideoPlayer,
  callbacks: EngineCallbacks,
  timers: Pick<Timers, "after"> = platformTimers,
): PlayerEngine {
  const clock = createStreamClock();
  player.timeUpdateEventInterval = TIME_UPDATE_SEC;
  const playback = createPlayback(
    player,
    { ...callbacks, onError: () => callbacks.onError?.("PLAYBACK") },
    timers,
  );
  const subscriptions = [
    player.addListener("timeUpdate", ({ currentTime }) =>
      callbacks.onTime?.(clock.position(currentTime), player.duration),
    ),
    player.addListener("availableAudioTracksChange", () => callbacks.onTracks?.()),
    player.addListener("availableSubtitleTracksChange", () => callbacks.onTracks?.()),
  ];

  return {
    async load(source) {
      clock.loading(source);
      await playback.load(videoSource(source.streamUrl), source.live);
      clock.loaded(source, player.currentTime, player.duration);
      callbacks.onTime?.(source.startSec ?? 0, player.duration);
    },
    play: playback.play,
    pause: playback.pause,
    setMuted(muted) {
      player.muted = muted;
    },
    seek(sec) {
      player.currentTime = clock.seekTarget(sec, () => player.currentTime);
    },
    audioLanguages: () => languagesOf(player.availableAudioTracks),
    selectAudioLanguage(language) {
      const track = player.availableAudioTracks.find((candidate) => candidate.language === language);
      if (track) player.audioTrack = track;
    },
    audioTracks: () => asEngineTracks(player.availableAudioTracks),
    selectAudioTrack(wanted) {
      const track = matchingTrack(player.availableAudioTracks, wanted);
      if (track) player.audioTrack = track;
    },
    textTracks: () => asEngineTracks(player.availableSubtitleTracks),
    selectTextTrack(wanted) {
      const track = matchingTrack(player.availableSubtitleTracks, wanted);
      if (track || !wanted) player.subtitleTrack = track ?? null;
    },
    setRate(rate) {
      player.playbackRate = rate;
    },
    setMaxHeight() {},
    async destroy() {
      for (const subscription of subscriptions) subscription.remove();
      playback.destroy();
    },
  };
}
