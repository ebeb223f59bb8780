import { useCallback, useMemo, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { settling, useMotion } from "../theme/motion";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

/** Shares of the whole reveal: when the last cell begins, and how long each one takes. */
const LAST_START = 0.6;
const CELL_SHARE = 0.4;
const SMALLEST_SCALE = 0.4;

/** The place of each cell in the order of vanishing. */
export const veilRanks = (cells: number): number[] =>
  Array.from({ length: cells }, (_, index) => (13 * index + 7) % cells);

interface VeilProps {
  cols?: number;
  rows?: number;
}

/** Uncovers what lies under it, once, cell by cell. */
export function Veil({ cols = 4, rows = 8 }: VeilProps) {
  const { c } = useTheme();
  const [progress] = useState(() => new Animated.Value(0));
  const ranks = useMemo(() => veilRanks(cols * rows), [cols, rows]);

  const reveal = useCallback(
    (reduced: boolean) => {
      const motion = settling(tokens.motion.duration.hero, reduced);
      const run = Animated.timing(progress, { toValue: 1, useNativeDriver: true, ...motion });
      run.start();
      return () => run.stop();
    },
    [progress],
  );
  useMotion(reveal);

  const cells = useMemo(
    () =>
      ranks.map((rank, index) => {
        const start = (rank / ranks.length) * LAST_START;
        const falling = (to: number) =>
          progress.interpolate({
            inputRange: [start, start + CELL_SHARE],
            outputRange: [1, to],
            extrapolate: "clamp",
          });
        const style = {
          width: `${100 / cols}%`,
          height: `${100 / rows}%`,
          backgroundColor: c.ground,
          opacity: falling(0),
          transform: [{ scale: falling(SMALLEST_SCALE) }],
        } as const;
        // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place.
        return <Animated.View key={index} style={style} />;
      }),
    [ranks, progress, cols, rows, c],
  );
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.grid]}>
      {cells}
    </View>
  );
}

const styles = StyleSheet.create({ grid: { flexDirection: "row", flexWrap: "wrap" } });
