import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { Programme, ProgrammeState } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TIGHT, typeStyle } from "../../../ui/theme/type-style";
import { STATE_FILLS } from "../state-fills";

const { block: HEIGHT, ring: RING, bell: BELL } = SIZES.live;
/** The least width that a finger can hit. */
const LEAST_TOUCH = 24;
const LEAST_TEXT = 24;
/** A start time takes this much, which in Arabic would otherwise lose its first digits. */
const LEAST_TIME = 52;
const LEAST_STATE = 64;
const PADDING = tokens.space[1];

interface GuideBlockProps {
  p: Programme;
  channelName: string;
  x: number;
  y: number;
  width: number;
  /** How much of its start is out of sight. */
  hidden: number;
  state: ProgrammeState;
  stateWord: string;
  reminded: boolean;
  selected: boolean;
  testID: string;
  time(iso: string): string;
  onSelect(programmeId: string): void;
}

/** A programme in the grid. Its props are plain values, so that it re-renders only when one of them changes. */
export const GuideBlock = memo(function GuideBlock(props: GuideBlockProps) {
  const { p, channelName, x, y, width, hidden, state, stateWord, reminded, selected, testID } = props;
  const { time, onSelect } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const caption = typeStyle(locale, "caption");
  const start = time(p.start);
  const room = width - hidden;
  const label = t("live.blockLabel", {
    title: p.name,
    channel: channelName,
    start,
    end: time(p.end),
    state: stateWord,
  });
  // It reaches back over the programme before, which is long enough to spare this.
  const touch = Math.max(width, LEAST_TOUCH);
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      testID={testID}
      onPress={() => onSelect(p.id)}
      style={[styles.touch, { start: x + width - touch, top: y, width: touch }]}
    >
      <View
        style={[
          styles.block,
          {
            width,
            paddingStart: hidden + PADDING,
            backgroundColor: c[STATE_FILLS[state]],
            borderColor: selected ? c.brand : "transparent",
          },
          width <= 2 * RING && { borderWidth: 0 },
        ]}
      >
        {room >= LEAST_TEXT && (
          <>
            <Text numberOfLines={1} {...TIGHT} style={[caption, { color: c.ink }]}>
              {p.name}
            </Text>
            {room >= LEAST_TIME && (
              <View style={styles.line}>
                {reminded && <Icon name="bell" size={BELL} color={c.brand} />}
                <Text
                  numberOfLines={1}
                  {...TIGHT}
                  style={[caption, styles.state, { color: state === "now" ? c.ink : c.muted }]}
                >
                  {room >= LEAST_STATE ? `${start} · ${stateWord}` : start}
                </Text>
              </View>
            )}
          </>
        )}
      </View>
    </PressArea>
  );
});

const styles = StyleSheet.create({
  touch: { position: "absolute", height: HEIGHT, alignItems: "flex-end" },
  block: {
    flex: 1,
    justifyContent: "center",
    overflow: "hidden",
    paddingEnd: PADDING,
    borderWidth: RING,
    borderRadius: tokens.radius.sm,
  },
  line: { flexDirection: "row", alignItems: "center", gap: tokens.space[1] },
  state: { flexShrink: 1 },
});
