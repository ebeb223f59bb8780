import type { Timers, Unsubscribe } from "vyx-common/models/ports";
import type { VideoPlayer, VideoPlayerStatus, VideoSource } from "./video-player-port";

/** A pause that nobody requested may be over in a moment; only one that lasts this long is reported. */
export const INTERRUPTION_SETTLE_MS = 1000;
/** So may playback that nobody requested. Counted in what is played, since timers stand still in the background. */
const RESUMED_AFTER_SEC = 1;
const END_TOLERANCE_SEC = 0.5;

export interface PlaybackEvents {
  onPlayingChange?(isPlaying: boolean): void;
  /** Something else took the sound, and the player was paused for good. */
  onInterrupted?(): void;
  /** Something else made it play, for example a headset's button. */
  onResumed?(): void;
  onError?(): void;
  onEnded?(): void;
}

/** Whether a player that stops here has simply played out. */
export const isNearEnd = (positionSec: number, durationSec: number): boolean =>
  durationSec > 0 && positionSec >= durationSec - END_TOLERANCE_SEC;

/** Plays on a video player, and reports where it departs from what was requested. */
export function createPlayback(player: VideoPlayer, events: PlaybackEvents, timers: Pick<Timers, "after">) {
  let loaded = false;
  let live = false;
  let played = false;
  let wanted = false;
  let wasPlaying = false;
  let pauseHeld = false;
  let cancelSettling: Unsubscribe | undefined;
  /** From where it has played without a request. */
  let unrequestedSec: number | undefined;

  const atEnd = () => !live && isNearEnd(player.currentTime, player.duration);
  const isInterrupted = () =>
    loaded && wanted && wasPlaying && !player.playing && player.status === "readyToPlay" && !atEnd();

  function stopSettling() {
    cancelSettling?.();
    cancelSettling = undefined;
  }

  function tellHeldPause() {
    if (!pauseHeld) return;
    pauseHeld = false;
    events.onPlayingChange?.(false);
  }

  function settle() {
    cancelSettling = undefined;
    if (!isInterrupted()) {
      tellHeldPause();
      return;
    }
    const hadPause = pauseHeld;
    pauseHeld = false;
    wanted = false;
    events.onInterrupted?.();
    player.pause();
    if (hadPause) events.onPlayingChange?.(false);
  }

  function startSettling() {
    cancelSettling ??= timers.after(INTERRUPTION_SETTLE_MS, settle);
  }

  function playingChanged(isPlaying: boolean) {
    if (!isPlaying && isInterrupted()) {
      pauseHeld = true;
      startSettling();
      return;
    }
    stopSettling();
    pauseHeld = false;
    if (isPlaying) {
      played ||= loaded;
      wasPlaying = true;
    }
    events.onPlayingChange?.(isPlaying);
  }

  function statusChanged(status: VideoPlayerStatus) {
    if (status === "readyToPlay") {
      if (isInterrupted()) startSettling();
      return;
    }
    if (status === "error") wanted = false;
    stopSettling();
    tellHeldPause();
    if (status === "error") events.onError?.();
  }

  function timeMoved(currentTime: number) {
    const isPlaying = loaded && player.playing;
    played ||= isPlaying;
    unrequestedSec = isPlaying && !wanted ? (unrequestedSec ?? currentTime) : undefined;
    if (unrequestedSec === undefined || Math.abs(currentTime - unrequestedSec) < RESUMED_AFTER_SEC) return;
    wanted = true;
    events.onResumed?.();
  }

  function ended() {
    if (!played) return;
    wanted = false;
    stopSettling();
    tellHeldPause();
    events.onEnded?.();
  }

  const subscriptions = [
    player.addListener("timeUpdate", ({ currentTime }) => timeMoved(currentTime)),
    player.addListener("playingChange", ({ isPlaying }) => playingChanged(isPlaying)),
    player.addListener("statusChange", ({ status }) => statusChanged(status)),
    player.addListener("playToEnd", ended),
  ];

  return {
    async load(source: VideoSource, isLive = false): Promise<void> {
      loaded = false;
      played = false;
      wanted = false;
      wasPlaying = false;
      pauseHeld = false;
      stopSettling();
      await player.replaceAsync({ ...source, isLive });
      loaded = true;
      live = isLive;
    },
    /** Rejects when the platform refuses. */
    async play(): Promise<void> {
      stopSettling();
      tellHeldPause();
      wanted = true;
      wasPlaying = player.playing;
      try {
        await player.play();
      } catch (error) {
        wanted = false;
        throw error;
      }
    },
    pause() {
      wanted = false;
      stopSettling();
      tellHeldPause();
      player.pause();
    },
    destroy() {
      stopSettling();
      wanted = false;
      wasPlaying = false;
      for (const subscription of subscriptions) subscription.remove();
      player.release();
    },
  };
}

export type Playback = ReturnType<typeof createPlayback>;
