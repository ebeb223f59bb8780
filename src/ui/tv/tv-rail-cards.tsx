import { memo } from "react";
import { StyleSheet, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import { VISIBILITY } from "../../platform/view/visibility";
import { FocusZone, trapAlongRow } from "../../tv/focus-zone";
import { tvCardLabel, tvCardSize } from "../../tv/rail/card-size";
import { cardsShown } from "../../tv/rail/card-window";
import { useMountedCards } from "../../tv/rail/use-mounted-cards";
import { useOnceReleased } from "../../tv/use-once-released";
import { useCardKeys } from "../cards/use-card-keys";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { TvCard, type TvCardProps } from "./tv-card";

const GAP = tokens.space[6];

/** Everything about a card but what it shows. */
export type CardBinding = Omit<TvCardProps, "item" | "shape" | "isLast">;

export type BindCard = (item: CardItem, col: number) => CardBinding;

interface SlotProps {
  item: CardItem;
  col: number;
  shape: CardShape;
  isLast: boolean;
  bind: BindCard;
  onColumn: (col: number) => void;
}

const Slot = memo(function Slot({ item, col, shape, isLast, bind, onColumn }: SlotProps) {
  const { onFocus, ...binding } = bind(item, col);
  return (
    <TvCard
      {...binding}
      item={item}
      shape={shape}
      isLast={isLast}
      onFocus={(event) => {
        // Before the binding, which may send focus on to a card that then has to be the last one reported.
        onColumn(col);
        onFocus?.(event);
      }}
    />
  );
});

export interface TvRailCardsProps {
  items: readonly CardItem[];
  shape: CardShape;
  /** A card re-renders whenever this returns a different function for its column. */
  bindAt: (col: number) => BindCard;
  /** A rail that can't be seen soon isn't painted: that would cost time at every move. */
  hidden?: boolean;
  /** Where among the items the card with the screen's focus is, if it is one of them. */
  focusedCol?: () => number | undefined;
}

/**
 * Keys can be faster than cards are mounted or scrolled into view: focus still goes to the next one or waits for it, and
 * doesn't leave for whatever else lies that way. Only the first card lets it go, and not to a key that is still held
 * from the way there.
 */
const trapOf = (canLeave: boolean) => trapAlongRow({ start: !canLeave, end: true });

/** The cards of a rail frame. Only those near the focused one are mounted; the others keep their room. */
export function TvRailCards({ items, shape, bindAt, hidden = false, focusedCol }: TvRailCardsProps) {
  const theme = useTheme();
  const { width, height } = tvCardSize(shape, theme);
  const step = width + GAP;
  const { from, to, isAtStart, onColumn } = useMountedCards(items, cardsShown(theme.width, step), focusedCol);
  const keys = useCardKeys(items);
  const canLeave = useOnceReleased(isAtStart);
  const room = {
    width: Math.max(0, items.length * step - GAP),
    height: height + tvCardLabel(shape, theme).reserve,
  };
  return (
    <View style={room}>
      <View collapsable={false} style={[StyleSheet.absoluteFill, hidden && VISIBILITY.offscreen]}>
        <FocusZone
          remember={false}
          trap={trapOf(canLeave)}
          // Padded and not moved: the cards that stay aren't painted again.
          style={[styles.cards, { paddingStart: from * step }]}
        >
          {items.slice(from, to).map((item, index) => {
            const col = from + index;
            const isLast = col === items.length - 1;
            return <Slot key={keys[col]} bind={bindAt(col)} {...{ item, col, shape, isLast, onColumn }} />;
          })}
        </FocusZone>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flex: 1, flexDirection: "row", gap: GAP },
});
