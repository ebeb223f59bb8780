import { StyleSheet, Text, View } from "react-native";
import { plural } from "vyx-common/i18n";
import {
  type FilterOption,
  langOptions,
  NO_FILTERS,
  type SearchFilters,
  type SearchResults,
  typeOptions,
} from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { BottomSheet } from "../../../ui/controls/bottom-sheet";
import { Button } from "../../../ui/controls/button";
import { FilterChip } from "../../../ui/controls/filter-chip";
import { SheetBody } from "../../../ui/controls/sheet-body";
import { SheetHeader } from "../../../ui/controls/sheet-header";
import { Segmented } from "../../../ui/form/segmented";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { STALE_OPACITY } from "./results-page";

interface FiltersSheetProps {
  visible: boolean;
  filters: SearchFilters;
  results: SearchResults | undefined;
  isSearching: boolean;
  onChange(filters: SearchFilters): void;
  onClose(): void;
}

type Type = SearchFilters["type"];

interface TypeChipsProps {
  options: readonly FilterOption<Type>[];
  value: Type;
  onChoose(type: Type): void;
}

function TypeChips({ options, value, onChoose }: TypeChipsProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={t("search.type")} style={styles.type}>
      <Text style={[typeStyle(locale, "label"), { color: c.ink }]}>{t("search.type")}</Text>
      <View style={styles.chips}>
        {options.map((option) => (
          <FilterChip
            key={option.value}
            label={option.label}
            selected={option.value === value}
            onPress={() => onChoose(option.value)}
            testID={option.testID}
          />
        ))}
      </View>
    </View>
  );
}

/** Every change applies at once, behind the sheet. */
export function FiltersSheet(props: FiltersSheetProps) {
  const { visible, filters, results, isSearching, onChange, onClose } = props;
  const { locale, t } = useI18n();
  const isLow = useTheme().height < SIZES.lowWindow;
  return (
    <BottomSheet
      grip
      visible={visible}
      closeLabel={t("search.sheetClose")}
      onClose={onClose}
      onPressOutside={onClose}
      testID="filters-sheet"
    >
      <SheetHeader
        title={t("search.sheetTitle")}
        closeLabel={t("search.sheetClose")}
        closeID="filters-close"
        onClose={onClose}
      />
      <SheetBody contentContainerStyle={styles.content}>
        <TypeChips
          options={typeOptions(results?.facets, filters, t)}
          value={filters.type}
          onChoose={(type) => onChange({ ...filters, type })}
        />
        <Segmented
          label={t("search.lang")}
          options={langOptions(results?.facets, filters, t)}
          value={filters.lang}
          onChange={(lang) => onChange({ ...filters, lang })}
        />
      </SheetBody>
      <View style={[styles.actions, isLow && styles.beside]}>
        <Button
          variant="secondary"
          size="md"
          label={t("search.reset")}
          onPress={() => onChange(NO_FILTERS)}
          testID="filters-reset"
          style={isLow && styles.half}
        />
        <Button
          label={plural("search.show", results?.total ?? 0, locale, t)}
          onPress={onClose}
          testID="filters-show"
          style={[isLow && styles.half, isSearching && styles.stale]}
        />
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  content: { gap: tokens.space[4], paddingVertical: tokens.space[2] },
  type: { gap: tokens.space[2] },
  chips: { flexDirection: "row", flexWrap: "wrap", gap: tokens.space[2] },
  actions: { gap: tokens.space[2] },
  /** Leaves the filters the height of a button. */
  beside: { flexDirection: "row" },
  half: { flex: 1 },
  stale: { opacity: STALE_OPACITY },
});
