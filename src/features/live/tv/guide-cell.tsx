import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { TextKey } from "vyx-common/brand";
import type { Programme, ProgrammeState } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { Icon } from "../../../ui/controls/icon";
import { tokens } from "../../../ui/theme/tokens";
import { programmeTime } from "../format";
import { STATE_FILLS } from "../state-fills";
import type { LiveFocus } from "./create-live-focus";
import { FocusCell } from "./focus-cell";
import { LONGEST_GROWING } from "./live-layout";

/** Board px. */
const BELL = 20;
/** Less than this holds no readable text. */
const LEAST_TEXT = 32;

interface GuideCellProps {
  p: Programme;
  channelName: string;
  row: number;
  col: number;
  x: number;
  y: number;
  width: number;
  height: number;
  pad: number;
  /** The end of the day that it lies at: it grows away from there. */
  edge?: "left" | "right";
  /** How much of its start is out of sight. */
  hidden: number;
  state: ProgrammeState;
  stateWord: TextKey;
  reminded: boolean;
  focus: LiveFocus;
  onPress(row: number, col: number): void;
}

/** A programme in the grid. All its props are primitives, so that it re-renders only when one changes. */
export const GuideCell = memo(function GuideCell(props: GuideCellProps) {
  const { p, channelName, row, col, x, y, width, height, pad, hidden, state, stateWord, reminded } = props;
  const { locale, t } = useI18n();
  const { type, scale } = useTvType();
  const start = programmeTime(p.start, locale);
  const word = t(stateWord);
  const label = t("live.blockLabel", {
    title: p.name,
    channel: channelName,
    start,
    end: programmeTime(p.end, locale),
    state: word,
  });
  const time = (
    <Text numberOfLines={1} style={[type("tv_label", 400), state === "now" ? styles.ink : styles.muted]}>
      {`${start} · ${word}`}
    </Text>
  );
  const hasTexts = width - hidden >= LEAST_TEXT * scale + 2 * pad;
  return (
    <FocusCell
      focus={props.focus}
      at={{ target: "guideBlock", row, col }}
      label={label}
      onPress={() => props.onPress(row, col)}
      grows={width <= LONGEST_GROWING * scale}
      style={[
        styles.cell,
        styles[state],
        { start: x, top: y, width, height },
        props.edge && { transformOrigin: props.edge },
      ]}
      contentStyle={[styles.texts, hasTexts && { paddingStart: pad + hidden, paddingEnd: pad }]}
    >
      {hasTexts && (
        <>
          <Text numberOfLines={1} style={[type("tv_label"), styles.ink]}>
            {p.name}
          </Text>
          {reminded ? (
            <View style={styles.line}>
              <Icon name="bell" size={BELL * scale} color={tokens.color.brand} />
              {time}
            </View>
          ) : (
            time
          )}
        </>
      )}
    </FocusCell>
  );
});

const { color } = tokens;

const styles = StyleSheet.create({
  cell: { position: "absolute" },
  now: { backgroundColor: color[STATE_FILLS.now] },
  past: { backgroundColor: color[STATE_FILLS.past] },
  later: { backgroundColor: color[STATE_FILLS.later] },
  texts: { justifyContent: "center", overflow: "hidden" },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  ink: { color: color.ink },
  muted: { color: color.muted },
});
