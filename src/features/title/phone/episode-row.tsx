import { StyleSheet, Text, View } from "react-native";
import { useArtImage } from "../../../app/content/artwork";
import { useI18n } from "../../../app/locale-provider";
import { ArtPicture } from "../../../ui/cards/art-picture";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import type { EpisodeRowView } from "../app-title";

const { thumb: WIDTH, playDisc: DISC } = SIZES.title;
export const EPISODE_HEIGHT = (WIDTH * 9) / 16;

interface EpisodeRowProps {
  row: EpisodeRowView;
  /** Picture URL. */
  still?: string;
  onPlay?: () => void;
}

function Still({ row: { target, progress }, url }: { row: EpisodeRowView; url?: string }) {
  const { c } = useTheme();
  const art = useArtImage(url);
  return (
    <View style={[styles.still, { backgroundColor: c.surface }]}>
      {art && !art.skeleton && !art.failed && <ArtPicture art={art} />}
      <View style={[styles.disc, { backgroundColor: c.scrimStrong }]}>
        <Icon name={target ? "play" : "calendar"} size={16} color={c.ink} />
      </View>
      {progress !== undefined && (
        <View style={styles.progress}>
          <ProgressBar percent={progress} />
        </View>
      )}
    </View>
  );
}

export function EpisodeRow({ row, still, onPlay }: EpisodeRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const { number, title, meta, label, current, target } = row;
  const ink = target ? c.ink : c.muted;
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: !target }}
      disabled={!target}
      onPress={onPlay}
      testID={`episode-row-${number}`}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Still row={row} url={still} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={[typeStyle(locale, "body", 500), { color: current ? c.brand : ink }]}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[typeStyle(locale, "meta"), { color: c.muted }]}>
          {meta}
        </Text>
      </View>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  pressed: { opacity: 0.8 },
  still: {
    alignItems: "center",
    justifyContent: "center",
    width: WIDTH,
    height: EPISODE_HEIGHT,
    borderRadius: tokens.radius.md,
    overflow: "hidden",
  },
  disc: {
    alignItems: "center",
    justifyContent: "center",
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
  },
  progress: { position: "absolute", start: tokens.space[1], end: tokens.space[1], bottom: tokens.space[1] },
  texts: { flex: 1 },
});
