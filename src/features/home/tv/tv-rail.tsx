import { memo, startTransition, useCallback, useState } from "react";
import { type LayoutChangeEvent, type ScrollView, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { tvCardLabel, tvCardSize } from "../../../tv/home/card-size";
import type { TvRailRow } from "../../../tv/home/home-layout";
import { useTheme } from "../../../ui/theme";
import { tokens } from "../../../ui/tokens";
import { TvCard } from "../../../ui/tv/tv-card";
import { TvRailFrame } from "../../../ui/tv/tv-rail-frame";
import { anchorOf, cardWindow } from "./card-window";
import type { HomeFocus, Precedence } from "./use-home-focus";

const GAP = tokens.space[6];

interface RailItemProps {
  item: CardItem;
  shape: CardShape;
  row: number;
  col: number;
  precedence: Precedence;
  home: HomeFocus;
  onOpen(target: NavTarget): void;
  onColumn(col: number): void;
}

const RailItem = memo(function RailItem(props: RailItemProps) {
  const { item, shape, row, col, precedence, home, onOpen, onColumn } = props;
  const { onFocus, ...focus } = home.propsOf({ target: "railItem", row, col }, precedence);
  return (
    <TvCard
      {...focus}
      item={item}
      shape={shape}
      onPress={() => onOpen(item.target)}
      onFocus={() => {
        onFocus();
        onColumn(col);
      }}
    />
  );
});

/** Keeps the place of cards that aren't drawn. */
const Spacer = ({ cards, width, height }: { cards: number; width: number; height: number }) =>
  cards > 0 ? <View style={{ width: cards * width + (cards - 1) * GAP, height }} /> : null;

interface TvRailProps {
  row: TvRailRow;
  index: number;
  /** Far below, a rail only keeps its place. */
  drawn: boolean;
  /** The card that has focus first, if it is one of these. */
  firstCol: number | undefined;
  precedence: Precedence;
  home: HomeFocus;
  onOpen(target: NavTarget): void;
}

/** A rail that draws only the cards which can be seen soon. */
export const TvRail = memo(function TvRail({
  row,
  index,
  drawn,
  firstCol,
  precedence,
  home,
  onOpen,
}: TvRailProps) {
  const theme = useTheme();
  const { id, title, shape, items, testID } = row;
  const [anchor, setAnchor] = useState(0);
  const { width, height } = tvCardSize(shape, theme);
  const inView = Math.ceil(theme.width / (width + GAP));
  const { from, to } = drawn ? cardWindow(items.length, anchor, inView) : { from: 0, to: 0 };

  const { controller } = home;
  const trackRef = useCallback(
    (scroller: ScrollView | null) => controller.trackRef(id, scroller),
    [controller, id],
  );
  const onTrackWidth = useCallback((px: number) => controller.trackWidth(id, px), [controller, id]);
  const onLayout = useCallback(
    ({ nativeEvent }: LayoutChangeEvent) =>
      controller.rowLayout(id, nativeEvent.layout.y, nativeEvent.layout.height),
    [controller, id],
  );
  const onColumn = useCallback((col: number) => {
    startTransition(() => setAnchor(anchorOf(col)));
  }, []);

  const reserve = height + tvCardLabel(shape, theme).reserve;
  return (
    <TvRailFrame
      title={title}
      testID={`tv-home-${testID}`}
      scrollRef={trackRef}
      onTrackWidth={onTrackWidth}
      onLayout={onLayout}
    >
      <Spacer cards={from} width={width} height={reserve} />
      {items.slice(from, to).map((item, at) => (
        <RailItem
          key={item.id}
          item={item}
          shape={shape}
          row={index}
          col={from + at}
          precedence={firstCol === from + at ? precedence : undefined}
          home={home}
          onOpen={onOpen}
          onColumn={onColumn}
        />
      ))}
      <Spacer cards={items.length - to} width={width} height={reserve} />
    </TvRailFrame>
  );
});
