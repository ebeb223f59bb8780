import { StyleSheet, View } from "react-native";
import { Skeleton } from "../../../ui/status/skeleton";
import { SIZES } from "../../../ui/theme/sizes";
import { tokens } from "../../../ui/theme/tokens";
import { EPISODE_HEIGHT } from "./episode-row";

const LINES = [
  { width: "60%", height: tokens.space[6] },
  { width: "100%", height: tokens.space[12] },
  { width: "100%", height: SIZES.button.lg },
  { width: "100%", height: EPISODE_HEIGHT },
  { width: "100%", height: EPISODE_HEIGHT },
  { width: "100%", height: EPISODE_HEIGHT },
] as const;

export const TitleSkeleton = () => (
  <View testID="title-loading" accessibilityState={{ busy: true }} style={styles.page}>
    <Skeleton width="100%" height={SIZES.title.backdrop} borderRadius={0} />
    <View style={styles.lines}>
      {LINES.map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a placeholder is its place.
        <Skeleton key={index} {...line} index={index} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  page: { gap: tokens.space[3] },
  lines: { gap: tokens.space[3], paddingHorizontal: tokens.space[4] },
});
