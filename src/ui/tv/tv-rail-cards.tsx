import { memo, startTransition, useCallback, useState } from "react";
import { View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import { tvCardSize } from "../../tv/home/card-size";
import { cardsShown, mountedCards, windowCentre } from "../../tv/home/card-window";
import { useTheme } from "../theme";
import { tokens } from "../tokens";
import { TvCard, type TvCardProps } from "./tv-card";

const GAP = tokens.space[6];

/** Everything about a card but what it shows. */
export type CardBinding = Omit<TvCardProps, "item" | "shape">;

interface SlotProps {
  item: CardItem;
  col: number;
  shape: CardShape;
  bind: (item: CardItem, col: number) => CardBinding;
  onColumn: (col: number) => void;
}

const Slot = memo(function Slot({ item, col, shape, bind, onColumn }: SlotProps) {
  const { onFocus, ...binding } = bind(item, col);
  return (
    <TvCard
      {...binding}
      item={item}
      shape={shape}
      onFocus={(event) => {
        onFocus?.(event);
        onColumn(col);
      }}
    />
  );
});

interface TvRailCardsProps {
  items: readonly CardItem[];
  shape: CardShape;
  /** Must keep its identity, or every card is drawn again. */
  bind: (item: CardItem, col: number) => CardBinding;
}

/** The cards of a rail frame. Only those near the focused one are mounted; the others keep their room. */
export function TvRailCards({ items, shape, bind }: TvRailCardsProps) {
  const theme = useTheme();
  const [centre, setCentre] = useState<number | null>(null);
  const onColumn = useCallback((col: number) => startTransition(() => setCentre(windowCentre(col))), []);

  const step = tvCardSize(shape, theme).width + GAP;
  const { from, to } = mountedCards(centre, items.length, cardsShown(theme.width, step));
  const room = (count: number) => count > 0 && <View style={{ width: count * step - GAP }} />;
  return (
    <>
      {room(from)}
      {items.slice(from, to).map((item, index) => (
        <Slot key={item.id} item={item} col={from + index} shape={shape} bind={bind} onColumn={onColumn} />
      ))}
      {room(items.length - to)}
    </>
  );
}
