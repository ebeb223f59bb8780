import type { EngineCallbacks, PlayerEngine } from "vyx-common/models/playback";
import {
  createPlaybackTracking,
  type PlaybackTracking,
  type PlaybackTrackingOptions,
} from "./playback-tracking";

/** Builds a player's engine that reports its events and commands to analytics. */
export function trackedEngine(
  options: PlaybackTrackingOptions,
  createEngine: (callbacks: EngineCallbacks) => PlayerEngine,
  callbacks: EngineCallbacks,
  tracking: PlaybackTracking = createPlaybackTracking(options),
): PlayerEngine {
  const engine = createEngine({
    ...callbacks,
    onTime(positionSec, durationSec) {
      tracking.time(positionSec, durationSec);
      callbacks.onTime?.(positionSec, durationSec);
    },
    onPlayingChange(playing) {
      tracking.playingChange(playing);
      callbacks.onPlayingChange?.(playing);
    },
    onInterrupted() {
      tracking.interrupted();
      callbacks.onInterrupted?.();
    },
    onEnded() {
      tracking.ended();
      callbacks.onEnded?.();
    },
    onError(code) {
      tracking.error(code);
      callbacks.onError?.(code);
    },
  });

  return {
    ...engine,
    async load(source) {
      tracking.loading();
      try {
        await engine.load(source);
      } catch (error) {
        tracking.error("PLAYBACK");
        throw error;
      }
      tracking.loaded();
    },
    async play() {
      tracking.want(true);
      try {
        await engine.play();
      } catch (error) {
        tracking.want(false);
        throw error;
      }
    },
    pause() {
      tracking.want(false);
      engine.pause();
    },
    seek(sec) {
      engine.seek(sec);
      tracking.seeked(options.live ? sec : Math.max(0, sec));
    },
  };
}
