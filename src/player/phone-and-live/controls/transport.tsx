import type { Ref } from "react";
import { StyleSheet, View } from "react-native";
import { SKIP_SEC } from "vyx-common/models/playback";
import { useT } from "../../../app/locale-provider";
import { FocusRow } from "../../../tv/focus-zone";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { SIZES } from "../../../ui/theme/sizes";
import { usePlayerState } from "../../use-player-state";
import type { FullPlayerController } from "../full-player-controller";
import { Ctrl, PlayPause } from "./ctrl";

const { transportGap, transportSmall } = SIZES.player;

interface TransportProps {
  player: FullPlayerController;
  isTitle: boolean;
  playPause: Ref<View>;
}

/** The buttons in the middle of the picture. Time runs from left to right in every language. */
export function Transport({ player, isTitle, playPause }: TransportProps) {
  const t = useT();
  const isBusy = usePlayerState(player, (each) => each.view().isBusy);
  const showsPause = usePlayerState(player, (each) => each.view().showsPause);

  const skip = (icon: "replay10" | "forward10", deltaSec: number) => (
    <Ctrl
      disc
      icon={icon}
      label={t(deltaSec < 0 ? "player.back10" : "player.fwd10")}
      size={transportSmall}
      disabled={isBusy}
      onPress={() => player.seekBy(deltaSec)}
      testID={deltaSec < 0 ? "player-back10" : "player-fwd10"}
    />
  );

  return (
    <View pointerEvents="box-none" style={styles.layer}>
      <FocusRow pointerEvents="box-none" style={[LEFT_TO_RIGHT, styles.row]}>
        {isTitle && skip("replay10", -SKIP_SEC)}
        <PlayPause
          ref={playPause}
          busy={isBusy}
          pause={showsPause}
          onPress={player.togglePlay}
          testID="player-play-pause"
        />
        {isTitle && skip("forward10", SKIP_SEC)}
      </FocusRow>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  row: { flexDirection: "row", alignItems: "center", gap: transportGap },
});
