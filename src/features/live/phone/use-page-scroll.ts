import { useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { createListeners } from "vyx-common/models/ports";

/** Where the page has been scrolled to, and where the guide's grid lies on it. */
function createPageScroll() {
  const scrolls = createListeners();
  const page = { offset: 0, height: 0 };
  const grid = { section: 0, inSection: 0 };
  const noteTop =
    (part: keyof typeof grid) =>
    ({ nativeEvent }: LayoutChangeEvent) => {
      grid[part] = nativeEvent.layout.y;
      scrolls.emit();
    };
  return {
    page,
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      page.offset = nativeEvent.contentOffset.y;
      scrolls.emit();
    },
    onLayout({ nativeEvent }: LayoutChangeEvent) {
      page.height = nativeEvent.layout.height;
      scrolls.emit();
    },
    onSectionLayout: noteTop("section"),
    onGridLayout: noteTop("inSection"),
    grid: {
      read: () => ({ offset: page.offset - grid.section - grid.inSection, size: page.height }),
      onScroll: scrolls.add,
    },
  };
}

export function usePageScroll() {
  const [scroll] = useState(createPageScroll);
  return scroll;
}
