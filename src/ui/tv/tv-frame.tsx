import type { ReactNode } from "react";
import { View } from "react-native";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { isTV } from "../../platform/device";
import { useTheme } from "../theme/theme";

/** Televisions give their pages this width, on which a phone's measures can be read from a sofa. */
const TV_PAGE_WIDTH = 960;
/** Televisions may cut this much off such a page. */
export const TV_EDGE = { x: 48, y: 27 };

const TV_INSETS = { left: TV_EDGE.x, right: TV_EDGE.x, top: TV_EDGE.y, bottom: TV_EDGE.y };

/** For controls that keep clear of a phone's edges: on televisions, of what may be cut off. */
export const TvSafeArea = ({ children }: { children: ReactNode }) =>
  isTV() ? (
    <SafeAreaInsetsContext.Provider value={TV_INSETS}>{children}</SafeAreaInsetsContext.Provider>
  ) : (
    children
  );

/** The window as a page in a `TvFrame` has it. */
export function usePageSize() {
  const { width, height } = useTheme();
  const scale = isTV() && width > 0 ? width / TV_PAGE_WIDTH : 1;
  return { width: width / scale, height: height / scale, scale };
}

/** Shows a phone's controls as large as a television needs them, on a wider page too. */
export function TvFrame({ children }: { children: ReactNode }) {
  const { width, height } = useTheme();
  const { scale, ...size } = usePageSize();
  if (scale === 1) return children;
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
