import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { formatTime } from "vyx-common/i18n";
import type { Programme, ProgrammeState } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { Icon } from "../../../ui/controls/icon";
import { useTheme } from "../../../ui/theme/theme";
import { FORMAT } from "../format";
import { STATE_FILLS } from "../state-fills";
import type { LiveFocus } from "./create-live-focus";
import { FocusCell } from "./focus-cell";

/** Board px. */
const BELL = 20;
/** Less than this holds no readable text. */
const LEAST_TEXT = 32;
const LONGEST_GROWING = 640;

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
  stateWord: string;
  reminded: boolean;
  focus: LiveFocus;
  onPress(row: number, col: number): void;
}

/** A programme in the grid. Everything that it is drawn with is plain, so that it is drawn again only when it changes. */
export const GuideCell = memo(function GuideCell(props: GuideCellProps) {
  const { p, channelName, row, col, x, y, width, height, pad, hidden, state, stateWord, reminded } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type, scale } = useTvType();
  const time = (iso: string) => formatTime(iso, locale, FORMAT);
  const start = time(p.start);
  const bell = BELL * scale;
  const label = t("live.blockLabel", {
    title: p.name,
    channel: channelName,
    start,
    end: time(p.end),
    state: stateWord,
  });
  return (
    <FocusCell
      focus={props.focus}
      at={{ target: "guideBlock", row, col }}
      label={label}
      onPress={() => props.onPress(row, col)}
      grows={width <= LONGEST_GROWING * scale}
      style={{
        position: "absolute",
        start: x,
        top: y,
        width,
        height,
        backgroundColor: c[STATE_FILLS[state]],
        transformOrigin: props.edge,
      }}
    >
      {width - hidden >= (LEAST_TEXT + 2 * pad) * scale && (
        <View style={[styles.texts, { start: pad + hidden, end: pad }]}>
          <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
            {p.name}
          </Text>
          <View style={styles.line}>
            {reminded && <Icon name="bell" size={bell} color={c.brand} />}
            <Text
              numberOfLines={1}
              style={[type("tv_label", 400), styles.state, { color: state === "now" ? c.ink : c.muted }]}
            >
              {`${start} · ${stateWord}`}
            </Text>
          </View>
        </View>
      )}
    </FocusCell>
  );
});

const styles = StyleSheet.create({
  texts: { position: "absolute", top: 0, bottom: 0, justifyContent: "center", overflow: "hidden" },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  state: { flexShrink: 1 },
});
