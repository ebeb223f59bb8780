import { type VideoPlayer as PlatformPlayer, VideoView } from "expo-video";
import type { ViewStyle } from "react-native";
import type { VideoPlayer } from "./video-player-port";

const FILL: ViewStyle = { position: "absolute", top: 0, bottom: 0, start: 0, end: 0 };

export interface VideoSurfaceProps {
  player: VideoPlayer;
  /** Another surface lies behind this one. */
  isInFront?: boolean;
  /** How much of the picture's foot is covered. Devices have no way to raise the subtitles above it. */
  coveredHeight?: number;
  onFirstFrame?(): void;
}

/** A player's picture, whole, in the middle of the view around it. */
export const VideoSurface = ({ player, isInFront, onFirstFrame }: VideoSurfaceProps) => (
  <VideoView
    player={player as unknown as PlatformPlayer}
    nativeControls={false}
    contentFit="contain"
    focusable={false}
    surfaceType={isInFront ? "textureView" : "surfaceView"}
    style={FILL}
    onFirstFrameRender={onFirstFrame}
  />
);
