import type { Ref } from "react";
import { ScrollView, type ScrollViewProps, StyleSheet } from "react-native";
import { SIZES } from "../theme/sizes";

interface SheetBodyProps extends ScrollViewProps {
  ref?: Ref<ScrollView>;
}

/** The part of a sheet that scrolls where there is no height to spare. It doesn't cut the ring of what has focus. */
export const SheetBody = ({ style, contentContainerStyle, ...props }: SheetBodyProps) => (
  <ScrollView
    {...props}
    style={[styles.body, style]}
    contentContainerStyle={[styles.content, contentContainerStyle]}
  />
);

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1, margin: -SIZES.focusRing },
  content: { padding: SIZES.focusRing },
});
