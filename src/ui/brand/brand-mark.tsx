import { View } from "react-native";
import Svg, { Rect } from "react-native-svg";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { BRAND_MARK_BOX, BRAND_TILE, BRAND_TILES } from "./brand-tiles";

/** `label` is the brand's name in the language on screen. */
export function BrandMark({ size, label }: { size: number; label: string }) {
  const { c } = useTheme();
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={label} testID="brand-mark">
      <View {...HIDDEN_FROM_READERS}>
        <Svg width={size} height={size} viewBox={`0 0 ${BRAND_MARK_BOX} ${BRAND_MARK_BOX}`}>
          {BRAND_TILES.map(({ x, y, colour }) => (
            <Rect
              key={`${x} ${y}`}
              x={x}
              y={y}
              width={BRAND_TILE.side}
              height={BRAND_TILE.side}
              rx={BRAND_TILE.radius}
              fill={c[colour]}
            />
          ))}
        </Svg>
      </View>
    </View>
  );
}
