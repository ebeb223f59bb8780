import { NativePlayerSurface } from "../../platform/native-player/native-player-surface";
import { VideoSurface } from "../../platform/video/video-player-surface";
import type { PlayerEngineChoice } from "./choose-player-engine";

export interface PlayerSurfaceProps {
  choice: PlayerEngineChoice;
  /** How much of the picture's foot lies under controls, which the subtitles stay above. */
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
