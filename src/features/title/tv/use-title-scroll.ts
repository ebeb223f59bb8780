/*
 * Moves the page between two resting positions, its top and the episodes. Positions live in a
 * closure that is created once, so scrolling causes no render and the functions stay the same.
 */
import { useRef, useState } from "react";
import type { LayoutChangeEvent, ScrollView } from "react-native";
import { tokens } from "../../../ui/theme/tokens";

/** Shows either the head or the episodes whole, wherever focus is. */
export function useTitleScroll() {
  const scroller = useRef<ScrollView>(null);
  const [scroll] = useState(() => {
    let episodesTop = 0;
    let offset = 0;
    const scrollTo = (y: number) => {
      // The offset is the last position asked for, so moving between cards does not start the
      // animation again.
      if (y !== offset) scroller.current?.scrollTo({ y, animated: true });
      offset = y;
    };
    return {
      toHead: () => scrollTo(0),
      toEpisodes: () => scrollTo(Math.max(0, episodesTop - tokens.space[16])),
      onEpisodesLayout({ nativeEvent }: LayoutChangeEvent) {
        episodesTop = nativeEvent.layout.y;
      },
    };
  });
  return { scroller, ...scroll };
}
