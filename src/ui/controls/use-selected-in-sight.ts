import { useEffect, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { isRtl, layoutDirection, nativeScrollX, scrollOrigin } from "../../tv/reading-direction";
import { createScrollAxis, type Scroller, type Stretch, trackScrollX } from "../../tv/scroll-axis";

type Axis = "x" | "y";

/** What the scroll position follows. */
type Lead = "selection" | "focus" | "finger";

function createSight(axis: Axis) {
  const track = createScrollAxis(axis);
  const places = new Map<number, Stretch>();
  let selected = -1;
  let inset = 0;
  let lead: Lead = "selection";

  /** Offsets count from the side at which reading begins; the platform's own may not. */
  function nativeOffset(offset: number) {
    const { viewport, content } = track.place();
    return axis === "y"
      ? offset
      : nativeScrollX(offset, content - viewport, layoutDirection(), scrollOrigin());
  }

  function show(index: number, animated: boolean) {
    const place = places.get(index);
    const { viewport, content, current } = track.place();
    if (!place || viewport <= 0 || content <= 0) return;
    const isMirrored = axis === "x" && isRtl(layoutDirection());
    const from = isMirrored ? content - place.from - place.size : place.from;
    const offset = trackScrollX({ current, item: { ...place, from }, viewport, content, inset });
    if (offset !== current) track.to(offset, animated);
  }

  function resized(size: { viewport?: number; content?: number }) {
    track.resized(size);
    if (lead === "selection") show(selected, false);
  }

  return {
    select(index: number, room: number) {
      inset = room;
      if (index === selected) return;
      selected = index;
      if (lead === "focus") return;
      lead = "selection";
      show(selected, true);
    },
    scroller: {
      ref: (scroller: Scroller | null) =>
        track.ref(
          scroller && {
            scrollTo: ({ x = 0, y = 0, animated }) =>
              scroller.scrollTo(axis === "y" ? { y, animated } : { x: nativeOffset(x), animated }),
          },
        ),
      onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
        resized({ viewport: axis === "y" ? layout.height : layout.width }),
      onContentSizeChange: (width: number, height: number) =>
        resized({ content: axis === "y" ? height : width }),
      onScrollBeginDrag() {
        lead = "finger";
      },
      onScroll({ nativeEvent: { contentOffset } }: NativeSyntheticEvent<NativeScrollEvent>) {
        if (lead === "finger") track.scrolled(axis === "y" ? contentOffset.y : nativeOffset(contentOffset.x));
      },
    },
    /** For the view around an item. */
    item: (index: number) => ({
      onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
        places.set(
          index,
          axis === "y" ? { from: layout.y, size: layout.height } : { from: layout.x, size: layout.width },
        );
        if (index === selected) resized({});
      },
      onFocus() {
        lead = "focus";
        show(index, true);
      },
      onBlur() {
        lead = "selection";
      },
    }),
  };
}

/** Scrolls a row or a list so that the selected item is seen whole, and any that takes focus. */
export function useSelectedInSight(axis: Axis, selected: number, inset: number) {
  const [sight] = useState(() => createSight(axis));
  useEffect(() => sight.select(selected, inset), [sight, selected, inset]);
  return sight;
}
