import { useIsFocused } from "@react-navigation/native";
import { type RefObject, useEffect, useEffectEvent, useState } from "react";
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

  // The pager would stay on its last slide.
  useEffect(() => {
    if (position === 0 || position < count) return;
    pager.current?.scrollToIndex({ index: 0, animated: false });
    setPosition(0);
  }, [position, count, pager]);

  useEffect(() => {
    if (!isFocused || reduced || isHeld || isDragged || count < 2) return;
    return timers.after(SIZES.modernHero.slideMs, () => {
      const index = nextSlide(position, count);
      pager.current?.scrollToIndex({ index, animated: true });
      setPosition(index);
    });
  }, [isFocused, reduced, isHeld, isDragged, count, position, pager]);

  // A device that is turned keeps the offset, and would show a part of two slides.
  const keepSlide = useEffectEvent(() => {
    if (position > 0 && position < count) pager.current?.scrollToIndex({ index: position, animated: false });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the pages are as wide as the window.
  useEffect(() => keepSlide(), [width]);

  return {
    index: Math.min(position, count - 1),
    focusHandlers,
    dragHandlers: {
      onScrollBeginDrag: () => setIsDragged(true),
      onMomentumScrollEnd({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        setIsDragged(false);
        setPosition(slideAt(scrolledFromStart(nativeEvent), width, count));
      },
    },
  };
}
