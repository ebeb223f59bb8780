import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../../../app/locale-provider";
import { FocusRow } from "../../../tv/focus-zone";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { usePlayerState } from "../../use-player-state";
import type { FullPlayerController } from "../full-player-controller";
import { headingOf, type PlayingMedia } from "../playing-media";
import { barPadding } from "./bar-padding";
import { Ctrl } from "./ctrl";

const { space } = tokens;

interface TopBarProps {
  player: FullPlayerController;
  media: PlayingMedia;
  onClose: () => void;
}

/** Names what plays, and closes the player. */
export function TopBar({ player, media, onClose }: TopBarProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const insets = useSafeAreaInsets();
  const hasControls = usePlayerState(player, (each) => each.showsControls());
  const hasChapters = usePlayerState(player, (each) => each.namedChapters().length > 0);
  const programme = usePlayerState(player, (each) => each.programme());
  const { name, line } = headingOf(media, programme, t);
  return (
    <FocusRow
      style={[
        styles.bar,
        barPadding(insets),
        { paddingTop: Math.max(insets.top, space[2]), backgroundColor: c.playerChrome },
      ]}
    >
      <Ctrl icon="back" label={t("player.backTo", { title: name })} onPress={onClose} testID="player-close" />
      <View style={styles.names}>
        <Text numberOfLines={1} style={[typeStyle(locale, "body", 500), { color: c.onPlayer }]}>
          {name}
        </Text>
        {line && (
          <Text
            numberOfLines={1}
            testID="player-episode-title"
            style={[typeStyle(locale, "caption"), { color: c.muted }]}
          >
            {line}
          </Text>
        )}
      </View>
      {hasChapters && hasControls && (
        <Ctrl
          icon="chapters"
          label={t("player.chapters")}
          onPress={() => player.chrome.open("chapters")}
          testID="player-chapters"
        />
      )}
      {media.vod && hasControls && (
        <Ctrl
          icon="captions"
          label={t("player.tracks")}
          onPress={() => player.chrome.open("tracks")}
          testID="player-tracks"
        />
      )}
    </FocusRow>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    top: 0,
    start: 0,
    end: 0,
    flexDirection: "row",
    alignItems: "center",
    gap: space[1],
    paddingBottom: space[2],
  },
  names: { flex: 1 },
});
