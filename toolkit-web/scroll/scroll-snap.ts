import { type ScrollViewProps, StyleSheet, type ViewStyle } from "react-native-web";
import { isTV } from "../device";

/** Swipes come to rest at items that follow one another at an interval, the first of them behind the content's padding. */
export function snapProps({ snapToInterval, horizontal, contentContainerStyle }: ScrollViewProps) {
  if (!snapToInterval || isTV()) return null;
  const { paddingStart, paddingTop, paddingHorizontal, paddingVertical, padding } =
    StyleSheet.flatten(contentContainerStyle) ?? {};
  const style = horizontal
    ? { scrollPaddingInlineStart: paddingStart ?? paddingHorizontal ?? padding }
    : { scrollPaddingTop: paddingTop ?? paddingVertical ?? padding };
  return { axis: horizontal ? "x" : "y", style: style as ViewStyle };
}
