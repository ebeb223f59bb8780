import { memo, useCallback, useEffect, useMemo, useRef } from "react";
import { type LayoutChangeEvent, type ScrollView, View } from "react-native";
import type { CardItem } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { useTheme } from "../../../ui/theme/theme";
import { type BindCard, TvRailCards, type TvRailCardsProps } from "../../../ui/tv/tv-rail-cards";
import { TvRailFrame } from "../../../ui/tv/tv-rail-frame";
import { type HomeFocusTarget, sameFocus } from "./home-focus-target";
import type { TvRailRow } from "./home-layout";
import type { HomeFocus, Precedence } from "./use-home-focus";
import { useNearRow } from "./use-near-row";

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

/** Follows the card that has the home's focus when it moves to another place, as what was watched last does. */
function useFocusedCard(items: readonly CardItem[], row: number, home: HomeFocus) {
  const last = useRef<{ id: string; target: HomeFocusTarget }>(undefined);

  const focusedCol = useCallback(() => {
    const { id, target } = last.current ?? {};
    const col = target === home.controller.focus() ? items.findIndex((item) => item.id === id) : -1;
    return col < 0 ? undefined : col;
  }, [items, home]);

  useEffect(() => {
    const col = focusedCol();
    if (col === undefined || !last.current) return;
    const target = { target: "railItem", row, col } as const;
    if (sameFocus(target, last.current.target)) return;
    last.current.target = target;
    home.focused(target);
  }, [focusedCol, row, home]);
  return { focusedCard: last, focusedCol };
}

/** The cards of a row, seen while focus is near it. */
function NearCards({ index, home, ...cards }: TvRailCardsProps & Pick<TvRailProps, "index" | "home">) {
  return <TvRailCards {...cards} hidden={!useNearRow(home.controller, index)} />;
}

export const TvRail = memo(function TvRail(props: TvRailProps) {
  const { row, index, drawn, firstCol, precedence, home, onOpen } = props;
  const { id, title, shape, items, testID } = row;
  const theme = useTheme();
  const { focusedCard, focusedCol } = useFocusedCard(items, index, home);

  const bindWith = useCallback(
    (own: Precedence): BindCard =>
      (item, col) => {
        const target = { target: "railItem", row: index, col } as const;
        const { onFocus, ...focus } = home.propsOf(target, own);
        return {
          ...focus,
          onPress: () => onOpen(item.target),
          onFocus() {
            focusedCard.current = { id: item.id, target };
            onFocus();
          },
        };
      },
    [index, home, onOpen, focusedCard],
  );
  // The viewer's first key ends the precedence, which mustn't re-render the other cards.
  const bind = useMemo(() => bindWith(undefined), [bindWith]);
  const bindFirst = useMemo(() => bindWith(precedence), [bindWith, precedence]);

  const { controller } = home;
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
    >
      {drawn ? (
        <NearCards
          {...{ index, home, items, shape, focusedCol }}
          bindAt={(col) => (col === firstCol ? bindFirst : bind)}
        />
      ) : (
        <View style={{ height: tvCardSize(shape, theme).height + tvCardLabel(shape, theme).reserve }} />
      )}
    </TvRailFrame>
  );
});
