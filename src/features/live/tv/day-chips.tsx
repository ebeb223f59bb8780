import { memo, useMemo } from "react";
import { dayLabel, type GuideDayChip } from "vyx-common/models/live";
import { useI18n } from "../../../app/locale-provider";
import { FocusZone, trapAlongRow } from "../../../tv/focus-zone";
import type { LiveFocus } from "./create-live-focus";
import { LiveButton } from "./live-button";

interface DayChipsProps {
  chips: readonly GuideDayChip[];
  /** The key of the chosen day. */
  chosen: string | undefined;
  timeZone: string;
  gap: number;
  focus: LiveFocus;
  preferred: boolean;
  onChoose(key: string): void;
}

export const DayChips = memo(function DayChips(props: DayChipsProps) {
  const { chips, chosen, timeZone, gap, focus, preferred, onChoose } = props;
  const { locale, t } = useI18n();
  const chosenIndex = chips.findIndex(({ key }) => key === chosen);
  const entry = useMemo(
    () => [
      {
        get current() {
          return focus.viewOf({ target: "dayChip", index: chosenIndex });
        },
      },
    ],
    [focus, chosenIndex],
  );
  return (
    <FocusZone
      remember={false}
      destinations={entry}
      trap={trapAlongRow({ start: false, end: true })}
      style={{ flexDirection: "row", gap }}
    >
      {chips.map((chip, index) => (
        <LiveButton
          key={chip.key}
          focus={focus}
          at={{ target: "dayChip", index }}
          preferred={preferred && index === chosenIndex}
          selected={index === chosenIndex}
          label={dayLabel(chip, locale, timeZone, t)}
          onPress={() => onChoose(chip.key)}
        />
      ))}
    </FocusZone>
  );
});
