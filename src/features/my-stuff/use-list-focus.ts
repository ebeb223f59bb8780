import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState } from "react";
import type { FlatList, View } from "react-native";
import { isTV } from "../../platform/device";
import { CONTROLLED_SCROLLING } from "../../platform/view/controlled-scrolling";
import { requestFocusUntil } from "../../tv/focus-request";

/** By itself a list takes the keys that lead to what lies over it, and scrolls away from focus where cards are high. */
const TV_SCROLLING = {
  ...CONTROLLED_SCROLLING,
  // Keys lead only to what is attached.
  removeClippedSubviews: false,
  // A row that isn't measured yet has just come into view.
  onScrollToIndexFailed() {},
};

/** Moves a television's list with focus, and focus with the title that was played: it leads the list afterwards. */
export function useListFocus(columns: number) {
  const list = useRef<FlatList>(null);
  const played = useRef<View>(null);
  const [playedId, setPlayedId] = useState<string>();
  const [row, setRow] = useState(0);

  useFocusEffect(useCallback(() => requestFocusUntil(played, () => false), []));
  useEffect(() => {
    if (isTV()) list.current?.scrollToIndex({ index: row, viewPosition: 0.5 });
  }, [row]);

  return {
    scroller: { ref: list, ...(isTV() && TV_SCROLLING) },
    // What stands above the list is nearer than a row that is scrolled out of sight.
    trap: { up: row > 0 },
    onFocus: useCallback((index: number) => setRow(Math.floor(index / columns)), [columns]),
    onPlay: setPlayedId,
    refOf: (id: string) => (id === playedId ? played : undefined),
  };
}
