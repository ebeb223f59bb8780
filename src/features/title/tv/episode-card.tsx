import { memo, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useArtImage } from "../../../app/content/artwork";
import { ENLARGED, focusLift } from "../../../tv/focus-look";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusPressable } from "../../../tv/focus-pressable";
import { FocusRing } from "../../../tv/focus-ring";
import { FocusZone, trapAlongRow } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { ArtPicture } from "../../../ui/cards/art-picture";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import type { EpisodeRowView } from "../app-title";
import type { EpisodeSize } from "./episode-size";

interface EpisodeCardProps {
  index: number;
  /** Its place in the row. */
  start: number;
  /** Its neighbours are mounted. Until then focus waits, and doesn't leap to whatever else lies that way. */
  hasPrevious: boolean;
  hasNext: boolean;
  row: EpisodeRowView;
  /** Picture URL. */
  still: string | undefined;
  size: EpisodeSize;
  attach: ReturnType<FocusNodes["ref"]>;
  onPress(index: number): void;
  onFocus(index: number): void;
}

/** The part of a card that doesn't depend on focus. */
const Still = memo(function Still({ url, progress }: { url: string | undefined; progress?: number }) {
  const art = useArtImage(url);
  return (
    <>
      {art && !art.skeleton && !art.failed && <ArtPicture art={art} />}
      {progress !== undefined && (
        <View style={styles.progress}>
          <ProgressBar percent={progress} size="tv" />
        </View>
      )}
    </>
  );
});

const Caption = memo(function Caption({ row, top }: { row: EpisodeRowView; top: number }) {
  const { c } = useTheme();
  const { type } = useTvType();
  return (
    <View {...HIDDEN_FROM_READERS} style={{ marginTop: top }}>
      <Text numberOfLines={1} style={[type("tv_label"), { color: row.current ? c.brand : c.ink }]}>
        {row.title}
      </Text>
      <Text numberOfLines={1} style={[type("tv_label", 400), { color: c.muted }]}>
        {row.meta}
      </Text>
    </View>
  );
});

export const EpisodeCard = memo(function EpisodeCard(props: EpisodeCardProps) {
  const { index, start, hasPrevious, hasNext, row, still, size, attach, onPress, onFocus } = props;
  const [focused, setFocused] = useState(false);
  return (
    <FocusZone
      remember={false}
      trap={trapAlongRow({ start: !hasPrevious, end: !hasNext })}
      style={[styles.column, { start, width: size.width }]}
    >
      <FocusPressable
        {...TV_SCREENS.TvTitle.target("episodeCard", { index })}
        ref={attach}
        accessibilityRole="button"
        accessibilityLabel={`${row.label}, ${row.meta}`}
        accessibilityState={{ disabled: !row.target }}
        onPress={() => onPress(index)}
        onFocus={() => {
          setFocused(true);
          onFocus(index);
        }}
        onBlur={() => setFocused(false)}
        style={[styles.card, { height: size.picture }, focused && styles.grown]}
      >
        <View pointerEvents="none" style={[styles.layer, focusLift(focused)]} />
        <View style={[styles.layer, styles.clip]}>
          <Still url={still} progress={row.progress} />
        </View>
        <FocusRing focused={focused} radius={tokens.radius.lg} />
      </FocusPressable>
      <Caption row={row} top={size.gap} />
    </FocusZone>
  );
});

const styles = StyleSheet.create({
  column: { position: "absolute", top: 0 },
  card: { transformOrigin: "top" },
  grown: ENLARGED,
  layer: { ...StyleSheet.absoluteFill, borderRadius: tokens.radius.lg },
  clip: { overflow: "hidden", backgroundColor: tokens.color.surface },
  progress: {
    position: "absolute",
    start: tokens.space[3],
    end: tokens.space[3],
    bottom: tokens.space[3],
  },
});
