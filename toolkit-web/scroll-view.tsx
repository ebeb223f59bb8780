import { type Ref, useCallback, useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { type ScrollViewProps, ScrollView as WebScrollView } from "react-native-web";
import { elementOf } from "./find-node-handle";
import { hostProps } from "./host-props";
import { noteScrollRequest } from "./scroll-claims";
import { offsetFromLeft, scrollLeftFor } from "./scroll-offset";

/** Every way to scroll by code ends in the element's `scroll`, which counts from the left here, as on devices. */
function countFromLeft(scroller: HTMLElement) {
  const scroll = (options: ScrollToOptions) => {
    noteScrollRequest(scroller);
    const left = scrollLeftFor(scroller, options.left ?? 0);
    Reflect.apply(Element.prototype.scroll, scroller, [{ ...options, left }]);
  };
  Object.assign(scroller, { scroll });
}

export default function ScrollView({
  ref,
  onScroll,
  ...props
}: ScrollViewProps & { ref?: Ref<WebScrollView> }) {
  const scroller = useRef<HTMLElement | null>(null);

  const setScroller = useCallback(
    (view: WebScrollView | null) => {
      scroller.current = elementOf(view);
      if (scroller.current) countFromLeft(scroller.current);
      if (typeof ref === "function") ref(view);
      else if (ref) ref.current = view;
    },
    [ref],
  );

  const reportScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (!scroller.current) return;
    const contentOffset = { x: offsetFromLeft(scroller.current), y: scroller.current.scrollTop };
    onScroll?.({ ...event, nativeEvent: { ...event.nativeEvent, contentOffset } });
  };

  const dataSet = { scrollView: true };
  return (
    <WebScrollView
      {...hostProps(props)}
      {...{ dataSet }}
      onScroll={onScroll && reportScroll}
      ref={setScroller}
    />
  );
}
