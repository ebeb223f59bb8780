import { createVideoPlayer as createPlatformPlayer } from "expo-video";
import type { VideoPlayer } from "./video-player-port";

/** A player without a source. */
export function createVideoPlayer(): VideoPlayer {
  // It knows more events than the port, which is all that keeps its type from fitting.
  const player: Omit<VideoPlayer, "addListener"> = createPlatformPlayer(null);
  return player as VideoPlayer;
}

/** Devices have everything at hand. */
export function prepareVideoPlayer(): void {}
