import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { ringGap } from "../../tv/focus-look";
import type { FocusTarget } from "../../tv/focus-target";
import { FocusZone } from "../../tv/focus-zone";
import { playerGeometry } from "../../tv/player-geometry";
import { LEFT_TO_RIGHT } from "../../ui/theme/left-to-right";
import { useTheme } from "../../ui/theme/theme";
import { usePlayerState } from "../use-player-state";
import { Scrubber } from "./scrubber";
import { TrackRows } from "./track-rows";
import { TransportButton } from "./transport-button";
import type { TvPlayerController } from "./tv-player-controller";
import type { ControlFocus } from "./use-control-focus";

interface PlayerControlsProps {
  player: TvPlayerController;
  focus: ControlFocus;
  /** The view of the scrubber, once it is there. */
  scrubber: FocusTarget;
}

/** The title's controls, over the lower part of the picture. */
export const PlayerControls = memo(function PlayerControls(props: PlayerControlsProps) {
  const { player, focus, scrubber } = props;
  const theme = useTheme();
  const menu = usePlayerState(player, (each) => each.menu());
  const buttons = usePlayerState(player, (each) => each.transport());
  const { chrome, transport } = playerGeometry(theme);
  return (
    <View
      testID="tv-player-chrome"
      style={[
        styles.chrome,
        {
          paddingTop: chrome.padTop,
          paddingHorizontal: chrome.padX,
          paddingBottom: chrome.padBottom,
          gap: chrome.gap,
          backgroundColor: theme.c.playerChrome,
        },
      ]}
    >
      <Scrubber player={player} focus={focus} />
      <FocusZone
        ref={focus.transportZone}
        remember={false}
        testID="tv-player-transport"
        style={[LEFT_TO_RIGHT, styles.row, { gap: ringGap(transport.gap) }]}
      >
        {buttons.map((id) => (
          <TransportButton key={id} id={id} player={player} above={scrubber} focus={focus} />
        ))}
      </FocusZone>
      <TrackRows player={player} menu={menu} focus={focus} />
    </View>
  );
});

const styles = StyleSheet.create({
  chrome: { position: "absolute", bottom: 0, start: 0, end: 0 },
  row: { flexDirection: "row", alignItems: "center" },
});
