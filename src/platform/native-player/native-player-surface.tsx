import { useSyncExternalStore } from "react";
import { View, type ViewStyle } from "react-native";
import { VideoSurface } from "../video/video-player-surface";
import type { LayeredPlayer } from "./native-player-layer";
import type { NativePlayer } from "./native-player-port";

const FILL: ViewStyle = { position: "absolute", top: 0, bottom: 0, start: 0, end: 0 };
const CURTAIN: ViewStyle = { ...FILL, backgroundColor: "#000000" };

export interface NativePlayerSurfaceProps {
  player: NativePlayer;
  coveredHeight?: number;
  onFirstFrame?(): void;
}

/** The content's picture, and the ad's in front of it while a break runs. */
export function NativePlayerSurface({ player, coveredHeight, onFirstFrame }: NativePlayerSurfaceProps) {
  const layered = player as LayeredPlayer;
  const { content, ads, inBreak } = useSyncExternalStore(layered.onPicture, layered.picture);
  return (
    <View style={FILL}>
      <VideoSurface player={content} coveredHeight={coveredHeight} onFirstFrame={onFirstFrame} />
      {/* Else a device would take the ad's picture out and put it back, each time that this is shown or hidden. */}
      <View collapsable={false} style={[CURTAIN, !inBreak && { display: "none" }]}>
        {ads && <VideoSurface player={ads} isInFront onFirstFrame={onFirstFrame} />}
      </View>
    </View>
  );
}
