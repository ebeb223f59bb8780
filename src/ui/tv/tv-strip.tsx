import { Children, type ReactNode, useRef, useState } from "react";
import { type LayoutChangeEvent, ScrollView, type ScrollViewProps, View } from "react-native";
import { CONTROLLED_SCROLLING } from "../../platform/view/controlled-scrolling";
import { isRtl, layoutDirection, nativeScrollX, scrollOrigin } from "../../tv/reading-direction";
import { createScrollAxis, type Stretch, trackScrollX } from "../../tv/scroll-axis";

interface TvStripProps extends Omit<ScrollViewProps, "horizontal" | "contentContainerStyle"> {
  /** Kept free at both ends, also while the strip is scrolled. */
  inset: number;
  gap: number;
  paddingVertical?: number;
  children: ReactNode;
}

/** One line of controls, however many there are. It scrolls so that the focused one is seen whole. */
export function TvStrip({ inset, gap, paddingVertical, children, ...props }: TvStripProps) {
  const [track] = useState(() => createScrollAxis("x"));
  const places = useRef(new Map<number, Stretch>());

  function show(index: number) {
    const place = places.current.get(index);
    const { viewport, content, current } = track.place();
    if (!place || viewport <= 0) return;
    const direction = layoutDirection();
    const from = isRtl(direction) ? content - place.from - place.size : place.from;
    const offset = trackScrollX({ current, item: { ...place, from }, viewport, content, inset });
    if (offset !== current) track.to(offset, true);
  }

  return (
    <ScrollView
      {...props}
      {...CONTROLLED_SCROLLING}
      ref={(scroller) => {
        track.ref(
          scroller && {
            scrollTo({ x = 0, animated }) {
              const { viewport, content } = track.place();
              const largest = Math.max(0, content - viewport);
              scroller.scrollTo({
                x: nativeScrollX(x, largest, layoutDirection(), scrollOrigin()),
                animated,
              });
            },
          },
        );
      }}
      horizontal
      showsHorizontalScrollIndicator={false}
      onLayout={({ nativeEvent }) => track.resized({ viewport: nativeEvent.layout.width })}
      onContentSizeChange={(width) => track.resized({ content: width })}
      contentContainerStyle={{ gap, paddingHorizontal: inset, paddingVertical }}
    >
      {Children.map(children, (child, index) => (
        <View
          onLayout={({ nativeEvent: { layout } }: LayoutChangeEvent) =>
            places.current.set(index, { from: layout.x, size: layout.width })
          }
          onFocus={() => show(index)}
        >
          {child}
        </View>
      ))}
    </ScrollView>
  );
}
