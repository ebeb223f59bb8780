import { StyleSheet, View } from "react-native";
import type { PlayerEngineChoice } from "../engine-adapters/choose-player-engine";
import { PlayerSurface } from "../engine-adapters/player-surface";
import type { TvPlayerController } from "./tv-player-controller";
import { useChromeHeight } from "./use-chrome-height";

interface PictureProps {
  player: TvPlayerController;
  choice: PlayerEngineChoice;
}

/** The title's picture, with its subtitles above the controls. */
export function Picture({ player, choice }: PictureProps) {
  const coveredHeight = useChromeHeight(player) ?? 0;
  return (
    <View testID="tv-player-video" pointerEvents="none" focusable={false} style={StyleSheet.absoluteFill}>
      <PlayerSurface
        choice={choice}
        coveredHeight={coveredHeight}
        onFirstFrame={player.playback.showPicture}
      />
    </View>
  );
}
