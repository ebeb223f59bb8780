import { NativePlayerSurface } from "../../platform/native-player/native-player-surface";
import { VideoSurface } from "../../platform/video/video-player-surface";
import type { PlayerEngineChoice } from "./choose-player-engine";

export interface PlayerSurfaceProps {
  choice: PlayerEngineChoice;
  /** Height of the picture that controls cover; subtitles stay above it. */
  coveredHeight?: number;
  onFirstFrame?(): void;
}

/** The player's video. It fills its parent, and takes neither touches nor focus. */
export const PlayerSurface = ({ choice, ...shown }: PlayerSurfaceProps) =>
  choice.kind === "native" ? (
    <NativePlayerSurface player={choice.native} {...shown} />
  ) : (
    <VideoSurface player={choice.standard} {...shown} />
  );
