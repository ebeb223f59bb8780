import type { TitlePage } from "vyx-common/models/content";
import { seasonLabel, seasonNote } from "vyx-common/models/title";
import { useI18n } from "../../../app/locale-provider";
import { ChoiceSheet } from "../../../ui/controls/choice-sheet";

interface SeasonSheetProps {
  visible: boolean;
  seasons: TitlePage["seasons"];
  /** The number of the season on show. */
  selected: number | undefined;
  onPick: (season: number) => void;
  onClose: () => void;
}

export function SeasonSheet({ visible, seasons, selected, onPick, onClose }: SeasonSheetProps) {
  const { locale, t } = useI18n();
  const choices = seasons.map((season) => ({
    value: String(season.number),
    label: seasonLabel(season, t),
    note: seasonNote(season, locale, t),
    testID: `season-option-${season.number}`,
  }));
  return (
    <ChoiceSheet
      visible={visible}
      title={t("title.chooseSeason")}
      choices={choices}
      selected={String(selected)}
      onPick={(season) => onPick(Number(season))}
      onClose={onClose}
      closeLabel={t("title.close")}
      testID="season-sheet"
    />
  );
}
