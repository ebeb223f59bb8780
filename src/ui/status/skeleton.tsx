import { type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import { cardSize } from "../cards/card-shape";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { PulsingView } from "./pulsing-view";

const LOW_OPACITY = 0.55;
/** Neighbours fade one after another. */
const INDEX_WAIT_MS = 120;
const TEXT_WAIT_MS = 60;

interface SkeletonProps {
  width: DimensionValue;
  height: DimensionValue;
  borderRadius?: number;
  index?: number;
  /** A line of text fades a moment after the picture that it belongs to. */
  textOffset?: boolean;
  style?: StyleProp<ViewStyle>;
}

const skeletonWaitMs = (index: number, textOffset: boolean): number =>
  index * INDEX_WAIT_MS + (textOffset ? TEXT_WAIT_MS : 0);

export function Skeleton({
  width,
  height,
  borderRadius = tokens.radius.sm,
  index = 0,
  textOffset = false,
  style,
}: SkeletonProps) {
  const { c } = useTheme();
  return (
    <PulsingView
      {...HIDDEN_FROM_READERS}
      low={LOW_OPACITY}
      waitMs={skeletonWaitMs(index, textOffset)}
      style={[{ width, height, borderRadius, backgroundColor: c.skeleton }, style]}
    />
  );
}

export function SkeletonCard({ shape, index = 0 }: { shape: CardShape; index?: number }) {
  const { width, height } = cardSize(shape);
  const line = { height: tokens.space[3], index, textOffset: true };
  return (
    <View testID="skeleton-card" style={{ width, gap: tokens.space[2] }}>
      <Skeleton width={width} height={height} borderRadius={tokens.radius.md} index={index} />
      <Skeleton width="80%" {...line} />
      <Skeleton width="55%" {...line} />
    </View>
  );
}

/** Stands in a card or hero until its picture is there. */
export const ArtSkeleton = ({
  height,
  radius,
  testID,
}: {
  height: number;
  radius: number;
  testID?: string;
}) => (
  <View testID={testID} pointerEvents="none" style={StyleSheet.absoluteFill}>
    <Skeleton width="100%" height={height} borderRadius={radius} />
  </View>
);
