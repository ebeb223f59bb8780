import { type Ref, useCallback, useEffect, useLayoutEffect, useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { type ScrollViewProps, ScrollView as WebScrollView } from "react-native-web";
import { elementOf } from "./find-node-handle";
import { isFocusMoving } from "./focused-control";
import { hostProps } from "./host-props";
import { leaveToController } from "./reveal";
import { watchDrag } from "./scroll-drag";
import { offsetFromLeft, scrollLeftFor } from "./scroll-offset";

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Every way to scroll by code ends in the element's `scroll`, which counts from the left here, as on devices. */
function countFromLeft(scroller: HTMLElement) {
  const scroll = (options: ScrollToOptions) => {
    if (isFocusMoving()) leaveToController(scroller);
    const left = scrollLeftFor(scroller, options.left ?? 0);
    Reflect.apply(Element.prototype.scroll, scroller, [{ ...options, left }]);
  };
  Object.assign(scroller, { scroll });
}

const scrollEvent = (scroller: HTMLElement) =>
  ({
    nativeEvent: {
      contentOffset: { x: offsetFromLeft(scroller), y: scroller.scrollTop },
      contentSize: { width: scroller.scrollWidth, height: scroller.scrollHeight },
      layoutMeasurement: { width: scroller.offsetWidth, height: scroller.offsetHeight },
    },
  }) as ScrollEvent;

export default function ScrollView({ ref, ...props }: ScrollViewProps & { ref?: Ref<WebScrollView> }) {
  const scroller = useRef<HTMLElement | null>(null);
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });

  const setScroller = useCallback(
    (view: WebScrollView | null) => {
      scroller.current = elementOf(view);
      if (scroller.current) countFromLeft(scroller.current);
      if (typeof ref === "function") ref(view);
      else if (ref) ref.current = view;
    },
    [ref],
  );

  const { x, y } = props.contentOffset ?? {};
  useLayoutEffect(() => {
    if (x !== undefined || y !== undefined)
      scroller.current?.scroll({ left: x, top: y, behavior: "instant" });
  }, [x, y]);

  useEffect(() => {
    const element = scroller.current;
    return element ? watchDrag(element, (event) => latest.current[event]?.(scrollEvent(element))) : undefined;
  }, []);

  const { onScroll } = props;
  const reportScroll = () => scroller.current && onScroll?.(scrollEvent(scroller.current));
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
