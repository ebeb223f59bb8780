import { memo, useCallback, useEffect, useRef, useState } from "react";
import { type LayoutChangeEvent, type ScrollView, View } from "react-native";
import type { CardItem } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { tvCardLabel, tvCardSize } from "../../../tv/home/card-size";
import type { HomeFocusTarget } from "../../../tv/home/home-focus-target";
import type { TvRailRow } from "../../../tv/home/home-layout";
import { useNearRow } from "../../../tv/home/use-near-row";
import { isRtl, layoutDirection } from "../../../tv/reading-direction";
import { useTheme } from "../../../ui/theme";
import { TvRailCards } from "../../../ui/tv/tv-rail-cards";
import { TvRailFrame } from "../../../ui/tv/tv-rail-frame";
import type { HomeFocus, Precedence } from "./use-home-focus";

interface TvRailProps {
  row: TvRailRow;
  index: number;
  /** Until then the rail only keeps its place. */
  drawn: boolean;
  /** The card that has focus first, if it is one of these. */
  firstCol: number | undefined;
  precedence: Precedence;
  home: HomeFocus;
  onOpen(target: NavTarget): void;
}

/** Tells the home when the card that has focus has moved to another place, as what was watched last does. */
function useFocusedCard(items: readonly CardItem[], row: number, home: HomeFocus) {
  const last = useRef<{ id: string; target: HomeFocusTarget }>(undefined);
  useEffect(() => {
    if (!last.current || home.controller.focus() !== last.current.target) return;
    const { id, target } = last.current;
    const col = items.findIndex((item) => item.id === id);
    const isThere = "col" in target && target.col === col && target.row === row;
    if (col < 0 || isThere) return;
    last.current = { id, target: { target: "railItem", row, col } };
    home.focused(last.current.target);
  }, [items, row, home]);
  return last;
}

/**
 * A held key can be faster than cards are drawn: focus then waits for the next one, and doesn't leave for whatever else
 * lies that way. Only the first card lets it go, to the side navigation.
 */
function useRailTrap() {
  const [isInside, setInside] = useState(false);
  const trap = isRtl(layoutDirection()) ? { left: true, right: isInside } : { right: true, left: isInside };
  return { zone: { trap }, setInside };
}

export const TvRail = memo(function TvRail(props: TvRailProps) {
  const { row, index, drawn, firstCol, precedence, home, onOpen } = props;
  const { id, title, shape, items, testID } = row;
  const theme = useTheme();
  const focusedCard = useFocusedCard(items, index, home);
  const { zone, setInside } = useRailTrap();

  const bind = useCallback(
    (item: CardItem, col: number) => {
      const target = { target: "railItem", row: index, col } as const;
      const { onFocus, ...focus } = home.propsOf(target, col === firstCol ? precedence : undefined);
      return {
        ...focus,
        onPress: () => onOpen(item.target),
        onFocus() {
          focusedCard.current = { id: item.id, target };
          setInside(col > 0);
          onFocus();
        },
      };
    },
    [index, firstCol, precedence, home, onOpen, focusedCard, setInside],
  );

  const { controller } = home;
  const isNear = useNearRow(controller, index);
  const trackRef = useCallback(
    (scroller: ScrollView | null) => controller.trackRef(id, scroller),
    [controller, id],
  );
  const onTrackWidth = useCallback((width: number) => controller.trackWidth(id, width), [controller, id]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) =>
      controller.rowLayout(id, nativeEvent.layout.y, nativeEvent.layout.height),
    [controller, id],
  );
  return (
    <TvRailFrame
      title={title}
      testID={`tv-home-${testID}`}
      scrollRef={trackRef}
      onTrackWidth={onTrackWidth}
      onLayout={onLayout}
      zone={zone}
    >
      {drawn ? (
        <TvRailCards items={items} shape={shape} bind={bind} hidden={!isNear} />
      ) : (
        <View style={{ height: tvCardSize(shape, theme).height + tvCardLabel(shape, theme).reserve }} />
      )}
    </TvRailFrame>
  );
});
