/*
 * Builds the brand mark from four tiles, each driven by its own animated value between 0 and 1.
 * `useProgress` turns a timing from the schedule into such a value, and `MarkBuildIn` derives
 * movement from it while `Tile` uses the same value as opacity, so a tile fades in as it travels.
 * Three tiles slide in diagonally and grow, and the last drops from above. Timings are taken at
 * mount, so a different schedule needs a fresh mount to play properly.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, StyleSheet, View, type ViewStyle } from "react-native";
import type { LaunchSchedule, Timing } from "vyx-common/models/startup";
import { BRAND_MARK_BOX, BRAND_TILE, BRAND_TILES } from "../../ui/brand/brand-tiles";
import { LEFT_TO_RIGHT } from "../../ui/theme/left-to-right";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";

const SETTLE = Easing.bezier(...tokens.motion.easing.settle);

/** Where each brand-coloured tile comes from, as seen from its place. */
const ENTERS_FROM = [
  { x: -60, y: -60 },
  { x: -60, y: 60 },
  { x: 60, y: 60 },
] as const;

/**
 * Converts the brand box's coordinates to screen size. Positions, sides and corner radii all
 * multiply by it, so the mark keeps its proportions at another size.
 */
const unit = SIZES.launch.mark / BRAND_MARK_BOX;
const [FIRST, SECOND, THIRD, COPPER] = BRAND_TILES;

/** Runs from 0 to 1 by its timing, once, from when it is first drawn. */
export function useProgress({ delay, duration }: Timing): Animated.Value {
  // With no duration the value starts at its end, because the effect below then runs nothing. This
  // is decided on the first render: a duration that later becomes 0 would stop the run and leave
  // the tile part of the way in.
  const [progress] = useState(() => new Animated.Value(duration === 0 ? 1 : 0));
  useEffect(() => {
    if (duration === 0) return;
    const run = Animated.timing(progress, {
      toValue: 1,
      delay,
      duration,
      easing: SETTLE,
      useNativeDriver: true,
    });
    run.start();
    return () => run.stop();
  }, [progress, delay, duration]);
  return progress;
}

interface TileProps {
  tile: (typeof BRAND_TILES)[number];
  progress: Animated.Value;
  transform: Animated.WithAnimatedValue<ViewStyle["transform"]>;
}

function Tile({ tile, progress, transform }: TileProps) {
  const { c } = useTheme();
  const place = { left: tile.x * unit, top: tile.y * unit, backgroundColor: c[tile.colour] };
  return <Animated.View style={[styles.tile, place, { opacity: progress, transform }]} />;
}

const from = (progress: Animated.Value, start: number, end = 0) =>
  progress.interpolate({ inputRange: [0, 1], outputRange: [start, end] });

/** The brand's mark, whose tiles come together as it appears. */
export function MarkBuildIn({ schedule }: { schedule: LaunchSchedule }) {
  const { tiles } = schedule;
  const first = useProgress(tiles[0]);
  const second = useProgress(tiles[1]);
  const third = useProgress(tiles[2]);
  const copper = useProgress(schedule.copper);

  const sliding = (progress: Animated.Value, { x, y }: { x: number; y: number }) => [
    { translateX: from(progress, x) },
    { translateY: from(progress, y) },
    { scale: from(progress, 0.6, 1) },
  ];
  // Overshoots before it settles: the tile starts 70 above its place, is 6 below it at progress
  // 0.75, and returns to 0. At progress 0.375 it is at -32.
  const falling = copper.interpolate({ inputRange: [0, 0.75, 1], outputRange: [-70, 6, 0] });
  return (
    <View style={[styles.mark, LEFT_TO_RIGHT]}>
      <Tile tile={FIRST} progress={first} transform={sliding(first, ENTERS_FROM[0])} />
      <Tile tile={SECOND} progress={second} transform={sliding(second, ENTERS_FROM[1])} />
      <Tile tile={THIRD} progress={third} transform={sliding(third, ENTERS_FROM[2])} />
      <Tile tile={COPPER} progress={copper} transform={[{ translateY: falling }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { width: SIZES.launch.mark, height: SIZES.launch.mark },
  tile: {
    position: "absolute",
    width: BRAND_TILE.side * unit,
    height: BRAND_TILE.side * unit,
    borderRadius: BRAND_TILE.radius * unit,
  },
});
