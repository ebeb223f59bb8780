import type { ScrollViewProps } from "react-native";

/**
 * For a scroll view whose controller brings the focused control into view. Left to itself, a device's takes the
 * direction keys before any trap does, slides on into empty room where the next card isn't mounted yet, and jumps to
 * whatever has focus before the controller can glide there.
 */
export const CONTROLLED_SCROLLING: Pick<ScrollViewProps, "scrollEnabled" | "scrollsChildToFocus"> = {
  scrollEnabled: false,
  scrollsChildToFocus: false,
};
