import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState } from "react";
import type { FlatList, View } from "react-native";
import { isTV } from "../../platform/device";
import { CONTROLLED_SCROLLING } from "../../platform/view/controlled-scrolling";
import { requestFocusUntil } from "../../tv/focus-request";
import { formerCols, type RowCard } from "../../ui/cards/former-cols";

/** By itself a list takes the keys that lead to what lies over it, and scrolls away from focus where cards are high. */
const TV_SCROLLING = {
  ...CONTROLLED_SCROLLING,
  // Keys lead only to what is attached.
  removeClippedSubviews: false,
  // A row that isn't measured yet has just come into view.
  onScrollToIndexFailed() {},
};

interface Opened {
  card: RowCard;
  index: number;
}

/**
 * Moves a television's list with focus, and focus with the title that was opened: once played, it leads the list. One
 * that its own page took off the list leaves its place to the next.
 */
export function useListFocus(columns: number, cards: readonly RowCard[]) {
  const list = useRef<FlatList>(null);
  const returnsTo = useRef<View>(null);
  const [opened, setOpened] = useState<Opened>();
  const [row, setRow] = useState(0);

  useFocusEffect(useCallback(() => requestFocusUntil(returnsTo, () => false), []));
  useEffect(() => {
    if (isTV()) list.current?.scrollToIndex({ index: row, viewPosition: 0.5 });
  }, [row]);

  const indexNow = opened ? formerCols([opened.card], cards).indexOf(0) : -1;
  const returnIndex = indexNow < 0 && opened ? Math.min(opened.index, cards.length - 1) : indexNow;

  return {
    scroller: { ref: list, ...(isTV() && TV_SCROLLING) },
    // What stands above the list is nearer than a row that is scrolled out of sight.
    trap: { up: row > 0 },
    onFocus: useCallback((index: number) => setRow(Math.floor(index / columns)), [columns]),
    onOpen: useCallback((card: RowCard) => setOpened({ card, index: cards.indexOf(card) }), [cards]),
    refOf: (index: number) => (index === returnIndex ? returnsTo : undefined),
  };
}
