/*
 * Draws the two controls above a day's matches: a switch between the views and a strip of chips
 * for the days. Neither keeps any state: the choice comes in through props, a press calls back,
 * and the marking moves once the caller passes a new view or list. Both are announced as radio
 * groups, since one option is chosen at a time.
 */
import { StyleSheet, Text } from "react-native";
import { type MatchesView, matchDayLabel } from "vyx-common/models/matches";
import type { MatchList } from "vyx-common/models/service";
import { useI18n } from "../../app/locale-provider";
import { FocusRow } from "../../tv/focus-zone";
import { FilterChip } from "../../ui/controls/filter-chip";
import { PressArea } from "../../ui/controls/press-area";
import { Strip } from "../../ui/controls/strip";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { typeStyle } from "../../ui/theme/type-style";

const { radius, space } = tokens;
/**
 * The order here is the order on the screen. Each value is also the end of a text key, so
 * "schedule" is labelled with matches.schedule, and a further view would need a text of its own
 * name.
 */
const VIEWS: readonly MatchesView[] = ["schedule", "results"];

interface SegmentProps {
  view: MatchesView;
  onChange: (view: MatchesView) => void;
}

/** Switches between the schedule and the results. */
export function Segment({ view, onChange }: SegmentProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <FocusRow
      accessibilityRole="radiogroup"
      accessibilityLabel={t("matches.viewLabel")}
      style={[styles.segment, { backgroundColor: c.surface }]}
    >
      {VIEWS.map((each) => {
        // The selected option can still be pressed, and then onChange gets the view that is
        // already shown.
        const selected = each === view;
        return (
          <PressArea
            key={each}
            accessibilityRole="radio"
            accessibilityState={{ selected }}
            onPress={() => onChange(each)}
            ringColor={selected ? c.ink : undefined}
            style={[styles.option, selected && { backgroundColor: c.brand }]}
          >
            <Text style={[typeStyle(locale, "label", 500), { color: selected ? c.onBrand : c.muted }]}>
              {t(`matches.${each}`)}
            </Text>
          </PressArea>
        );
      })}
    </FocusRow>
  );
}

/**
 * onPick gets the day as it stands in list.days, not its label. If list.date isn't among those
 * days, indexOf gives Strip -1 and no chip is marked.
 */
interface DayChipsProps {
  list: MatchList;
  onPick: (day: string) => void;
}

/** The days that can be shown. The chosen one is that of the list, so that both always belong together. */
export function DayChips({ list, onPick }: DayChipsProps) {
  const { locale, t } = useI18n();
  return (
    <Strip
      selected={list.days.indexOf(list.date)}
      accessibilityRole="radiogroup"
      accessibilityLabel={t("matches.dayLabel")}
      style={styles.strip}
      inset={space[4]}
      gap={space[2]}
    >
      {list.days.map((day) => (
        <FilterChip
          key={day}
          label={matchDayLabel(day, locale, t)}
          selected={day === list.date}
          onPress={() => onPick(day)}
        />
      ))}
    </Strip>
  );
}

/**
 * The negative margin takes the strip space[4] past its parent's content on both sides, which is
 * what pagePadding adds there on a phone. DayChips passes the same space[4] as the inset, so these
 * have to change together.
 */
const styles = StyleSheet.create({
  segment: { flexDirection: "row", padding: space[1], gap: space[1], borderRadius: radius.md },
  option: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    minHeight: tokens.size.targetMin,
    borderRadius: radius.sm,
  },
  strip: { flexGrow: 0, marginHorizontal: -space[4] },
});
