import { memo } from "react";
import { StyleSheet, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import { tvCardLabel, tvCardSize } from "../../tv/home/card-size";
import { cardsShown } from "../../tv/home/card-window";
import { useMountedCards } from "../../tv/home/use-mounted-cards";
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
  /** A rail that can't be seen soon only keeps its room. What can't be seen costs time at every move all the same. */
  hidden?: boolean;
}

/** The cards of a rail frame. Only those near the focused one are mounted; the others keep their room. */
export function TvRailCards({ items, shape, bind, hidden = false }: TvRailCardsProps) {
  const theme = useTheme();
  const { width, height } = tvCardSize(shape, theme);
  const step = width + GAP;
  const widthOf = (count: number) => Math.max(0, count * step - GAP);
  const [{ from, to }, onColumn] = useMountedCards(items.length, cardsShown(theme.width, step));
  return (
    <View style={{ width: widthOf(items.length), height: height + tvCardLabel(shape, theme).reserve }}>
      <View style={[styles.cards, { start: from * step }, hidden && styles.hidden]}>
        {items.slice(from, to).map((item, index) => (
          <Slot key={item.id} item={item} col={from + index} shape={shape} bind={bind} onColumn={onColumn} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { position: "absolute", flexDirection: "row", gap: GAP },
  hidden: { display: "none" },
});
