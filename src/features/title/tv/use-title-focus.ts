import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState } from "react";
import type { LayoutChangeEvent, ScrollView } from "react-native";
import { type FocusNodes, useFocusNodes } from "../../../tv/focus-nodes";
import { requestFocus } from "../../../tv/focus-request";
import { tokens } from "../../../ui/tokens";
import { createFirstFocus } from "./first-focus";

/** Shows either the head or the episodes whole, wherever focus is. */
export function useTitleScroll() {
  const scroller = useRef<ScrollView>(null);
  const [scroll] = useState(() => {
    let episodesTop = 0;
    let offset = 0;
    const scrollTo = (y: number) => {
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

export interface TitleFocus {
  nodes: FocusNodes;
  /** For the main button, which has focus first. */
  onPlayFocus(): void;
  /** Notes the control to which the viewer returns from the player. */
  playedFrom(key: string): void;
}

export function useTitleFocus(onReturn: () => void): TitleFocus {
  const nodes = useFocusNodes();
  const [firstFocus] = useState(() => createFirstFocus());
  useEffect(() => {
    firstFocus.ask(nodes.node("play"));
    return firstFocus.stop;
  }, [firstFocus, nodes]);

  const origin = useRef<string>(undefined);
  const isFirstFocus = useRef(true);
  const latestReturn = useRef(onReturn);
  useEffect(() => {
    latestReturn.current = onReturn;
  });
  useFocusEffect(
    useCallback(() => {
      if (!isFirstFocus.current) latestReturn.current();
      isFirstFocus.current = false;
      const key = origin.current;
      origin.current = undefined;
      if (key) requestFocus(nodes.node(key) ?? nodes.node("play"));
    }, [nodes]),
  );

  const playedFrom = useCallback((key: string) => {
    origin.current = key;
  }, []);
  return { nodes, onPlayFocus: firstFocus.took, playedFrom };
}
