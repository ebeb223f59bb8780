import { StyleSheet, Text, View } from "react-native";
import { recentRows } from "vyx-common/models/search";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { Button } from "../../../ui/controls/button";
import { useSingleRemoval } from "../../../ui/controls/use-single-removal";
import { Unavailable } from "../../../ui/status/unavailable";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { typeStyle } from "../../../ui/theme/type-style";
import { IconButton } from "./icon-button";
import { SectionHeader } from "./section-header";
import { TextRow } from "./text-row";
import type { RecentSearches } from "./use-recent-searches";

interface RecentSectionProps {
  recent: RecentSearches;
  onQuery(query: string): void;
}

const placeOf = (index: number) => (index === 0 ? "first" : index);

/** The viewer's earlier searches. */
export function RecentSection({ recent, onQuery }: RecentSectionProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { available } = useAvailability("search");
  const { items, load, remove } = recent;
  const removeOne = useSingleRemoval((query) => void remove(query));
  return (
    <View testID="search-recent">
      <SectionHeader
        icon="clock"
        title={t("search.recent")}
        action={
          available &&
          items.length > 0 && (
            <Button
              variant="ghost"
              size="sm"
              label={t("search.clearAll")}
              onPress={() => void remove()}
              testID="search-recent-clear-all"
            />
          )
        }
      />
      {!available && (
        <Unavailable inline cap="search" messageKey="unavailable.generic" onBack={() => void load()} />
      )}
      {available && items.length === 0 && (
        <Text testID="search-recent-empty" style={[typeStyle(locale, "meta"), { color: c.muted }]}>
          {t("search.noRecent")}
        </Text>
      )}
      {available &&
        recentRows(recent, t).map(({ query, label, removeLabel }, index) => (
          <View key={query} style={styles.row}>
            <TextRow
              icon="clock"
              text={label}
              testID={`recent-row-${placeOf(index)}`}
              onPress={() => onQuery(query)}
            />
            <IconButton
              icon="close"
              iconSize={SIZES.search.removeIcon}
              label={removeLabel}
              testID={`recent-remove-${placeOf(index)}`}
              onPress={() => removeOne(query)}
            />
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
