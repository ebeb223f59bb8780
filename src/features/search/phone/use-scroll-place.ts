import { useLayoutEffect, useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";

/** Shows everything from its top, but for the start page, which stays where the viewer left it. */
export function useScrollPlace(isStart: boolean, ...shown: readonly unknown[]) {
  const scroller = useRef<ScrollView>(null);
  const startOffset = useRef(0);
  useLayoutEffect(() => {
    scroller.current?.scrollTo({ y: isStart ? startOffset.current : 0, animated: false });
  }, [isStart, ...shown]);
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (isStart) startOffset.current = nativeEvent.contentOffset.y;
  };
  return { ref: scroller, onScroll, scrollEventThrottle: 64 };
}
