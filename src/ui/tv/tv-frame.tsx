import type { ReactNode } from "react";
import { View } from "react-native";
import { isTV } from "../../platform/device";
import { useTheme } from "../theme/theme";

/** Televisions give their pages this width, on which a phone's measures can be read from a sofa. */
const TV_PAGE_WIDTH = 960;

/** Shows a phone's controls as large as a television needs them, on a wider page too. */
export function TvFrame({ children }: { children: ReactNode }) {
  const { width, height } = useTheme();
  const scale = isTV() && width > 0 ? width / TV_PAGE_WIDTH : 1;
  if (scale === 1) return children;
  const size = { width: width / scale, height: height / scale };
  return (
    <View
      pointerEvents="box-none"
      style={{
        position: "absolute",
        top: (height - size.height) / 2,
        start: (width - size.width) / 2,
        ...size,
        transform: [{ scale }],
      }}
    >
      {children}
    </View>
  );
}
