import { memo, useCallback, useMemo } from "react";
import { type LayoutChangeEvent, type ScrollView, View } from "react-native";
import type { NavTarget } from "vyx-common/models/navigation";
import { tvCardLabel, tvCardSize } from "../../../tv/rail/card-size";
import { useTheme } from "../../../ui/theme/theme";
import { type BindCard, TvRailCards, type TvRailCardsProps } from "../../../ui/tv/tv-rail-cards";
import { TvRailFrame } from "../../../ui/tv/tv-rail-frame";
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

/** The cards of a row, seen while focus is near it. */
function NearCards({ index, home, ...cards }: TvRailCardsProps & Pick<TvRailProps, "index" | "home">) {
  return <TvRailCards {...cards} hidden={!useNearRow(home.controller, index)} />;
}

export const TvRail = memo(function TvRail(props: TvRailProps) {
  const { row, index, drawn, firstCol, precedence, home, onOpen } = props;
  const { id, title, shape, items, testID } = row;
  const theme = useTheme();

  const bindWith = useCallback(
    (own: Precedence): BindCard =>
      (item, col) => {
        const target = { target: "railItem", row: index, col } as const;
        return { ...home.propsOf(target, own), onPress: () => onOpen(item.target) };
      },
    [index, home, onOpen],
  );
  // The viewer's first key ends the precedence, which mustn't re-render the other cards.
  const bind = useMemo(() => bindWith(undefined), [bindWith]);
  const bindFirst = useMemo(() => bindWith(precedence), [bindWith, precedence]);

  const { controller } = home;
  const focusedCol = useCallback(() => controller.focusedCol(id, items), [controller, id, items]);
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
