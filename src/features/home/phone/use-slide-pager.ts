import { useIsFocused } from "@react-navigation/native";
import { type RefObject, useEffect, useState } from "react";
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { timers } from "../../../platform/timers";
import { useReducedMotion } from "../../../platform/view/reduced-motion";
import { layoutDirection, nativeScrollX, scrollOrigin } from "../../../tv/reading-direction";
import { useHeldStill } from "../../../ui/controls/use-held-still";
import { SIZES } from "../../../ui/theme/sizes";
import { nextSlide, slideAt } from "./modern-hero-model";

/** How far a pager was scrolled from its first slide. Its own offset counts from the left in every language. */
function scrolledFromStart({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent): number {
  const farthest = contentSize.width - layoutMeasurement.width;
  return nativeScrollX(contentOffset.x, farthest, layoutDirection(), scrollOrigin());
}

/** Moves a pager on by itself, while the viewer sees it and lets it. */
export function useSlidePager(pager: RefObject<FlatList | null>, count: number, width: number) {
  const isFocused = useIsFocused();
  const reduced = useReducedMotion();
  const { isHeld, focusHandlers } = useHeldStill();
  const [position, setPosition] = useState(0);
  const [isDragged, setIsDragged] = useState(false);
  if (position > 0 && position >= count) setPosition(0);

  useEffect(() => {
    if (!isFocused || reduced || isHeld || isDragged || count < 2) return;
    return timers.after(SIZES.modernHero.slideMs, () => {
      const index = nextSlide(position, count);
      pager.current?.scrollToIndex({ index, animated: true });
      setPosition(index);
    });
  }, [isFocused, reduced, isHeld, isDragged, count, position, pager]);

  return {
    index: position,
    focusHandlers,
    scrollHandlers: {
      // The pager keeps its offset when the phone is turned or slides go away. It can't be scrolled under another
      // screen, and gets its new size when the viewer is back.
      onContentSizeChange: () => pager.current?.scrollToIndex({ index: position, animated: false }),
      onScrollBeginDrag: () => setIsDragged(true),
      onMomentumScrollEnd({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        setIsDragged(false);
        setPosition(slideAt(scrolledFromStart(nativeEvent), width, count));
      },
    },
  };
}
