import { NativePlayerSurface } from "../../platform/native-player/native-player-surface";
import { VideoSurface } from "../../platform/video/video-player-surface";
import type { PlayerEngineChoice } from "./choose-player-engine";

export interface PlayerSurfaceProps {
  choice: PlayerEngineChoice;
  onFirstFrame?(): void;
}

/** What the screen's player shows. It fills the view around it, and takes neither touches nor focus. */
export const PlayerSurface = ({ choice, onFirstFrame }: PlayerSurfaceProps) =>
  choice.kind === "native" ? (
    <NativePlayerSurface player={choice.native} onFirstFrame={onFirstFrame} />
  ) : (
    <VideoSurface player={choice.standard} onFirstFrame={onFirstFrame} />
  );
