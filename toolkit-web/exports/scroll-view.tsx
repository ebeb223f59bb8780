import { type Ref, useCallback, useEffect, useLayoutEffect, useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { type ScrollViewProps, ScrollView as WebScrollView } from "react-native-web";
import { useLatest } from "vyx-common/react";
import { isTV } from "../device";
import { hostProps } from "../host-props";
import { scrollQuietly } from "../scroll/quiet-scrolling";
import { type DragEvent, watchDrag } from "../scroll/scroll-drag";
import { type Origin, offsetOf, scrollLeftFor } from "../scroll/scroll-offset";
import { snapProps } from "../scroll/scroll-snap";
import { scrollTo, undoOverrun } from "../scroll/smooth-scroll";
import { elementOf } from "./find-node-handle";
import Keyboard from "./keyboard";

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

interface Props extends ScrollViewProps {
  ref?: Ref<WebScrollView>;
  origin?: Origin;
}

/** Every way to scroll by code ends in the element's `scroll`. */
function countFrom(scroller: HTMLElement, origin?: Origin) {
  const scroll = (options: ScrollToOptions) => {
    const left = scrollLeftFor(scroller, options.left ?? 0, origin);
    scrollTo(scroller, { ...options, left });
  };
  Object.assign(scroller, { scroll });
}

const scrollEvent = (scroller: HTMLElement, origin?: Origin) =>
  ({
    nativeEvent: {
      contentOffset: { x: offsetOf(scroller, origin), y: scroller.scrollTop },
      contentSize: { width: scroller.scrollWidth, height: scroller.scrollHeight },
      layoutMeasurement: { width: scroller.offsetWidth, height: scroller.offsetHeight },
    },
  }) as ScrollEvent;

/** On a television, a scroll view that can be scrolled gets the remote control's keys, and focus while it is empty. */
function remoteProps({ scrollEnabled = true, scrollsChildToFocus = true, horizontal }: ScrollViewProps) {
  if (!isTV()) return null;
  return {
    tabIndex: scrollEnabled ? (-1 as const) : undefined,
    // A browser's own glides less smoothly where it can't be scrolled by hand.
    scrollEnabled: true,
    dataSet: {
      keyScroll: scrollEnabled ? (horizontal ? "x" : "y") : undefined,
      scrollsToFocus: scrollsChildToFocus || undefined,
    },
  };
}

export default function ScrollView({ ref, origin, ...props }: Props) {
  const scroller = useRef<HTMLElement | null>(null);
  const latest = useLatest(props);

  const setScroller = useCallback(
    (view: WebScrollView | null) => {
      scroller.current = elementOf(view);
      if (scroller.current) countFrom(scroller.current, origin);
      if (typeof ref === "function") ref(view);
      else if (ref) ref.current = view;
    },
    [ref, origin],
  );

  const { x, y } = props.contentOffset ?? {};
  useLayoutEffect(() => {
    if (x !== undefined || y !== undefined)
      scroller.current?.scroll({ left: x, top: y, behavior: "instant" });
  }, [x, y]);

  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    const emit = (event: DragEvent | "onScroll") => {
      const { keyboardDismissMode, [event]: listener } = latest.current;
      if (event === "onScrollBeginDrag" && keyboardDismissMode === "on-drag") Keyboard.dismiss();
      listener?.(scrollEvent(element, origin));
    };
    scrollQuietly(element, () => {
      undoOverrun(element);
      emit("onScroll");
    });
    return watchDrag(element, emit);
  }, [origin]);

  const { onScroll } = props;
  const reportScroll = () => scroller.current && onScroll?.(scrollEvent(scroller.current, origin));
  const snap = snapProps(props);
  const remote = remoteProps(props);
  const dataSet = { ...remote?.dataSet, scrollView: true, scrollSnap: snap?.axis };
  return (
    <WebScrollView
      scrollEventThrottle={16}
      {...hostProps(props)}
      {...remote}
      {...{ dataSet }}
      // react-native-web would dismiss the keyboard when code scrolls, too.
      keyboardDismissMode="none"
      style={[props.style, snap?.style]}
      onScroll={onScroll && reportScroll}
      ref={setScroller}
    />
  );
}
