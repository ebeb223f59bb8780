import { StyleSheet, Text, View } from "react-native";
import type { Translate } from "vyx-common/i18n";
import type { TrackMenuChip } from "vyx-common/tv";
import { ringGap } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusRow } from "../../tv/focus-zone";
import { playerGeometry } from "../../tv/player-geometry";
import { tvTypeSize } from "../../tv/tv-type";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { TvTrackChip } from "./track-chip";

interface TrackChipRowProps {
  /** One group of the track menu. */
  row: readonly TrackMenuChip[];
  heading: string;
  lang: string;
  t: Translate;
  targetFor: (chip: TrackMenuChip) => FocusTargetProps;
  onPick: (chip: TrackMenuChip) => void;
  chipRef?: (chip: TrackMenuChip, control: View | null) => void;
  onChipFocus?: (chip: TrackMenuChip) => void;
  glass?: boolean;
  /** Another group stands in the same line. */
  sharesLine?: boolean;
}

/** The tracks of one kind; nothing where there is no choice. */
export function TrackChipRow(props: TrackChipRowProps) {
  const { row, heading, lang, t, targetFor, onPick, chipRef, onChipFocus, glass, sharesLine = false } = props;
  const theme = useTheme();
  if (row.length === 0) return null;
  const { chip: metrics } = playerGeometry(theme);
  const { size, line } = metrics.text;
  const Row = sharesLine ? View : FocusRow;
  return (
    <Row style={[styles.row, { gap: ringGap(metrics.gap) }]}>
      <Text style={[tvTypeSize(lang, size, line, theme, 500), { color: theme.c.ink }]}>{heading}</Text>
      {row.map((chip) => (
        <TvTrackChip
          key={chip.key}
          ref={chipRef && ((control) => chipRef(chip, control))}
          chip={chip}
          target={targetFor(chip)}
          lang={lang}
          t={t}
          metrics={metrics}
          scaleWindow={theme}
          onPress={() => onPick(chip)}
          onFocus={onChipFocus && (() => onChipFocus(chip))}
          glass={glass}
        />
      ))}
    </Row>
  );
}

/** Stands between the audio and the subtitle tracks where they share a line. */
export function TrackGroupSeparator() {
  const theme = useTheme();
  const { width, height } = playerGeometry(theme).separator;
  return (
    <View
      {...HIDDEN_FROM_READERS}
      testID="tv-player-tracks-separator"
      style={{ width, height, backgroundColor: theme.c.line }}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", justifyContent: "center" },
});
