import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Skeleton, SkeletonCard } from "../status/skeleton";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import type { CardShape } from "./card-shape";

/** A rail that is being loaded; its title may be known already. */
export function RailSkeleton({ shape, title }: { shape: CardShape; title?: string }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View testID="rail-skeleton" accessibilityState={{ busy: true }} style={styles.rail}>
      <View style={styles.header}>
        {title ? (
          <Text
            accessibilityRole="header"
            numberOfLines={1}
            style={[typeStyle(locale, "rail_title"), { color: c.ink }]}
          >
            {title}
          </Text>
        ) : (
          <Skeleton width={tokens.space[24] + tokens.space[16]} height={tokens.space[6]} />
        )}
      </View>
      <View style={styles.cards}>
        {[0, 1, 2, 3].map((index) => (
          <SkeletonCard key={index} shape={shape} index={index} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  rail: { gap: tokens.space[3] },
  header: { paddingHorizontal: tokens.space[4] },
  cards: { flexDirection: "row", gap: tokens.space[2], paddingHorizontal: tokens.space[4] },
});
