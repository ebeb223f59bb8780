import { StyleSheet, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Skeleton } from "../../../ui/status/skeleton";
import { SIZES } from "../../../ui/theme/sizes";
import { tokens } from "../../../ui/theme/tokens";

const { thumb: THUMB } = SIZES.search;

/** Keeps the place of rows that are on their way. */
export function SkeletonRows({ count = 4 }: { count?: number }) {
  const { t } = useI18n();
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={t("common.loading")}
      testID="search-loading"
      style={styles.rows}
    >
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a placeholder is its place.
        <View key={index} style={styles.row}>
          <Skeleton {...THUMB} index={index} />
          <View style={styles.lines}>
            <Skeleton width="70%" height={16} index={index} textOffset />
            <Skeleton width="45%" height={12} index={index} textOffset />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: tokens.space[4], paddingVertical: tokens.space[2] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  lines: { flex: 1, gap: tokens.space[2] },
});
