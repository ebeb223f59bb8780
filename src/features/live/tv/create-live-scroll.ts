import type { LayoutChangeEvent } from "react-native";
import { pageScrollY } from "../../../tv/rail/scroll-offset";
import { createScrollAxis, type Stretch } from "../../../tv/scroll-axis";
import { rowTop } from "./grid-geometry";
import type { LiveFocusTarget } from "./live-focus-target";
import type { LiveLayout } from "./live-layout";

/** Parts of the page; the grid lies in the guide, the list in the reminders. */
type Part = "onNow" | "guide" | "grid" | "reminders" | "list";

const NOWHERE: Stretch = { from: 0, size: 0 };

/** Brings the control that has focus into view, with what belongs to it. */
export function createLiveScroll(layout: () => LiveLayout) {
  const page = createScrollAxis("y");
  const parts = new Map<Part, Stretch>();
  const listeners = new Map<Part, (event: LayoutChangeEvent) => void>();
  const partOf = (part: Part) => parts.get(part) ?? NOWHERE;
  let focused: LiveFocusTarget | undefined;

  const gridTop = () => partOf("guide").from + partOf("grid").from;

  /** From the top of a part to the end of one of its rows: the first row brings the heading along. */
  const rowIn = (part: Part, row: number, top: number, size: number): Stretch => {
    const { from } = partOf(part);
    return row === 0 ? { from, size: top + size - from } : { from: top, size };
  };

  function stretchOf(target: LiveFocusTarget): Stretch {
    const { cell, reminder, rowGap, insetY } = layout();
    switch (target.target) {
      case "watch":
      case "startOver":
        return NOWHERE;
      case "onNowRow":
        return partOf("onNow");
      case "dayChip":
      case "guideRetry": {
        // As much of the day as fits below its chip.
        const { from, size } = partOf("guide");
        return { from, size: Math.min(size, page.place().viewport - 2 * insetY) };
      }
      case "guideBlock":
        return rowIn("guide", target.row, gridTop() + rowTop(target.row, layout()), cell);
      case "reminderRemove": {
        const top = partOf("reminders").from + partOf("list").from + target.index * (reminder + rowGap);
        return rowIn("reminders", target.index, top, reminder);
      }
    }
  }

  function showFocused() {
    const { current, viewport, content } = page.place();
    if (!focused || viewport <= 0) return;
    const { from, size } = stretchOf(focused);
    const first =
      focused.target === "watch" || focused.target === "startOver" || focused.target === "onNowRow";
    const place = { current, viewport, content, top: from, height: size, inset: layout().insetY, first };
    page.to(pageScrollY(place), true);
  }
  // A control may take focus before the sizes around it are known.
  page.onMove(showFocused);

  return {
    page,
    gridTop,
    /** The same function for the same part. */
    onLayoutOf(part: Part) {
      const listener =
        listeners.get(part) ??
        (({ nativeEvent }: LayoutChangeEvent) => {
          const { y, height } = nativeEvent.layout;
          if (height === 0) return;
          parts.set(part, { from: y, size: height });
          page.resized({});
        });
      listeners.set(part, listener);
      return listener;
    },
    show(target: LiveFocusTarget) {
      focused = target;
      showFocused();
    },
  };
}

export type LiveScroll = ReturnType<typeof createLiveScroll>;
