import { memo } from "react";
import { View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { direction } from "../../platform/window/layout-direction";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { ICON_SHAPES, type IconName } from "./icon-shapes";

export type { IconName };

const MIRRORED: ReadonlySet<IconName> = new Set(["back", "chevron"]);

interface IconProps {
  name: IconName;
  color: string;
  size?: number;
  /** In units of the icon's own box of 24. */
  strokeWidth?: number;
  /** Reading direction of the text that the icon belongs to, when it isn't the layout's. */
  rtl?: boolean;
  filled?: boolean;
}

/** Decorative: the control that holds it has the label. */
export const Icon = memo(function Icon(props: IconProps) {
  const { name, color, size = 24, strokeWidth = 2, rtl, filled = false } = props;
  const mirrored = MIRRORED.has(name) && (rtl ?? direction.isRtl());
  return (
    <View
      {...HIDDEN_FROM_READERS}
      pointerEvents="none"
      style={[{ width: size, height: size }, mirrored && { transform: [{ scaleX: -1 }] }]}
    >
      <Svg width={size} height={size} viewBox="0 0 24 24">
        <Path
          d={ICON_SHAPES[name]}
          fill={filled ? color : "none"}
          stroke={color}
          strokeWidth={strokeWidth}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
    </View>
  );
});
