import type { Ref } from "react";
import type { PressableProps, View, ViewStyle } from "react-native";
import { FocusPressable } from "../../tv/focus-pressable";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

interface PressAreaProps extends PressableProps {
  ref?: Ref<View>;
  /** For an area filled with the ring's usual colour. */
  ringColor?: string;
}

const SHAPE = { borderRadius: tokens.radius.md };

/** Shows where focus is without taking room. */
export const focusOutline = (outlineColor: string): ViewStyle => ({
  outlineColor,
  outlineStyle: "solid",
  outlineWidth: SIZES.focusRing,
});

/** A pressable that shows when a remote or a keyboard has reached it: TVs draw some of the phone's pages. */
export function PressArea({ ringColor, style, ...props }: PressAreaProps) {
  const { c } = useTheme();
  return (
    <FocusPressable
      {...props}
      style={(state) => [
        SHAPE,
        typeof style === "function" ? style(state) : style,
        state.focused && focusOutline(ringColor ?? c.focus),
      ]}
    />
  );
}
