import type { Ref } from "react";
import { Keyboard, StyleSheet, Text, TextInput, View } from "react-native";
import { filtersOn, type SearchFilters } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor, typeStyle } from "../../../ui/theme/type-style";
import { IconButton } from "./icon-button";

const { field: FIELD, fieldIcon, fieldIconInset, filterButton, countBadge } = SIZES.search;

interface FieldProps {
  ref: Ref<TextInput>;
  text: string;
  onText(text: string): void;
}

function Field({ ref, text, onText }: FieldProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View style={[styles.field, { backgroundColor: c.surface, borderColor: c.line }]}>
      <Icon name="search" size={fieldIcon} color={c.muted} />
      <TextInput
        ref={ref}
        value={text}
        onChangeText={onText}
        onSubmitEditing={Keyboard.dismiss}
        placeholder={t("search.placeholder")}
        placeholderTextColor={c.faint}
        accessibilityLabel={t("search.fieldLabel")}
        returnKeyType="search"
        autoCorrect={false}
        autoCapitalize="none"
        testID="search-field"
        style={[
          typeStyle(locale, "body"),
          styles.input,
          { color: c.ink, textAlign: locale === "ar" ? "right" : "left" },
        ]}
      />
      {text !== "" && (
        <IconButton icon="close" label={t("search.clear")} testID="search-clear" onPress={() => onText("")} />
      )}
    </View>
  );
}

interface FiltersButtonProps {
  filters: SearchFilters;
  enabled: boolean;
  onPress(): void;
}

function FiltersButton({ filters, enabled, onPress }: FiltersButtonProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const on = filtersOn(filters);
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={on > 0 ? t("search.filtersBadge", { n: on }) : t("search.filters")}
      accessibilityState={{ disabled: !enabled }}
      disabled={!enabled}
      onPress={onPress}
      testID="search-filters"
      style={({ pressed }) => [
        styles.filters,
        { borderColor: c.line, backgroundColor: pressed ? c.cardHover : c.surface },
      ]}
    >
      <Icon name="filters" color={enabled ? c.ink : c.faint} />
      {on > 0 && (
        <View testID="search-filters-badge" style={[styles.badge, { backgroundColor: c.brand }]}>
          <Text style={[styles.badgeText, { color: c.onBrand, fontFamily: fontFor(locale, 600) }]}>{on}</Text>
        </View>
      )}
    </PressArea>
  );
}

interface SearchBarProps extends FieldProps {
  filters: SearchFilters;
  canFilter: boolean;
  onFilters(): void;
}

export const SearchBar = ({ filters, canFilter, onFilters, ...field }: SearchBarProps) => (
  <View accessibilityRole="search" style={styles.bar}>
    <Field {...field} />
    <FiltersButton filters={filters} enabled={canFilter} onPress={onFilters} />
  </View>
);

const styles = StyleSheet.create({
  bar: { flexDirection: "row", gap: tokens.space[2] },
  field: {
    flex: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    height: FIELD,
    paddingStart: fieldIconInset,
    borderWidth: 1,
    borderRadius: tokens.radius.md,
  },
  input: { flex: 1, minWidth: 0, height: "100%", paddingVertical: 0 },
  filters: {
    width: filterButton,
    height: filterButton,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
  },
  badge: {
    position: "absolute",
    top: -tokens.space[1],
    end: -tokens.space[1],
    minWidth: countBadge,
    height: countBadge,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: countBadge / 2,
  },
  badgeText: { fontSize: 12, lineHeight: countBadge },
});
