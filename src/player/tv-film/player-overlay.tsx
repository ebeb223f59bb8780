import { StyleSheet, View } from "react-native";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { usePlayerState } from "../use-player-state";
import { InfoBand } from "./info-band";
import { PlayerControls } from "./player-controls";
import type { TvPlayerController } from "./tv-player-controller";
import { useControlFocus } from "./use-control-focus";
import { WakeView } from "./wake-view";

interface PlayerOverlayProps {
  player: TvPlayerController;
  descriptor: PlaybackDescriptor;
}

/** Controls over the picture. Rendered once, so that a key only has to show them. */
export function PlayerOverlay({ player, descriptor }: PlayerOverlayProps) {
  const isVisible = usePlayerState(player, (each) => each.isOverlayVisible());
  const canSkipAd = usePlayerState(player, (each) => each.canSkipAd());
  const focus = useControlFocus(player, isVisible);
  const { title, seasonNumber, episodeNumber } = descriptor;
  return (
    <>
      {!isVisible && !canSkipAd && <WakeView />}
      <View
        // Else a device would take all of it out and put it back, each time that it is shown or hidden.
        collapsable={false}
        pointerEvents="box-none"
        style={[StyleSheet.absoluteFill, !isVisible && styles.hidden]}
      >
        <InfoBand title={title} seasonNumber={seasonNumber} episodeNumber={episodeNumber} />
        <PlayerControls player={player} focus={focus} scrubber={focus.node("scrubber")} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ hidden: { display: "none" } });
