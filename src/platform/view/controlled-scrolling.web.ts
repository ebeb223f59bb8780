import type { ScrollViewProps } from "react-native";

/** A browser's scroll view gets none of the remote's keys, and one that can't be scrolled glides less smoothly. */
export const CONTROLLED_SCROLLING: Pick<ScrollViewProps, "scrollEnabled" | "scrollsChildToFocus"> = {};
