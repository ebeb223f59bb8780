import { StyleSheet, View } from "react-native";
import type { TrackMenu } from "vyx-common/tv";
import { FocusZone } from "../../tv/focus-zone";
import { LEFT_TO_RIGHT } from "../../ui/left-to-right";
import { useTheme } from "../../ui/theme";
import { playerGeometry } from "./player-geometry";
import { Scrubber } from "./scrubber";
import type { TitlePlayer } from "./title-player";
import { TrackRows } from "./track-rows";
import { TransportRow } from "./transport-row";
import { useControlFocus } from "./use-control-focus";

interface PlayerControlsProps {
  player: TitlePlayer;
  menu: TrackMenu;
  /** Of track chips. */
  lines: number;
}

/** Everything with which the viewer steers the title, over the lower part of the picture. */
export function PlayerControls({ player, menu, lines }: PlayerControlsProps) {
  const theme = useTheme();
  const focus = useControlFocus(player);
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
      <Scrubber
        ref={focus.ref("scrubber")}
        player={player}
        target={focus.target("scrubber")}
        onFocus={() => focus.focused("scrubber")}
      />
      <FocusZone
        ref={focus.transportZone}
        remember={false}
        testID="tv-player-transport"
        style={[LEFT_TO_RIGHT, styles.row, { gap: transport.gap }]}
      >
        <TransportRow player={player} focus={focus} />
      </FocusZone>
      {lines > 0 && (
        <FocusZone ref={focus.trackZone} remember={false} testID="tv-player-tracks">
          <TrackRows player={player} menu={menu} lines={lines} focus={focus} />
        </FocusZone>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chrome: { position: "absolute", bottom: 0, start: 0, end: 0 },
  row: { flexDirection: "row", alignItems: "center" },
});
