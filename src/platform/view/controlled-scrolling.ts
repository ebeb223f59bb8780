import type { ScrollViewProps } from "react-native";

/**
 * For a row that its controller scrolls to the focused card. Left to itself, a device's scroll view takes the
 * direction keys before any trap does, and slides on into empty room where the next card isn't mounted yet.
 */
export const CONTROLLED_SCROLLING: Pick<ScrollViewProps, "scrollEnabled"> = { scrollEnabled: false };
