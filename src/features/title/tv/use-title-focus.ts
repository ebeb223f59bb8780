/*
 * Decides where focus goes when the title page opens and when the viewer comes back to it. On
 * opening, the main button is asked for. Later, playedFrom leaves a key in a ref, and the next
 * time the screen gains focus that key is taken out and its control focused.
 */
import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState } from "react";
import { type FocusNodes, useFocusNodes } from "../../../tv/focus-nodes";
import { requestFocus } from "../../../tv/focus-request";
import { createFirstFocus } from "./first-focus";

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
  // Callers may pass a new function on each render. Reading it through a ref keeps it out of the
  // focus effect's dependencies, where it would run that effect again each time.
  const latestReturn = useRef(onReturn);
  useEffect(() => {
    latestReturn.current = onReturn;
  });
  useFocusEffect(
    useCallback(() => {
      // The first run is the page opening, not a return, so onReturn is skipped.
      if (!isFirstFocus.current) latestReturn.current();
      isFirstFocus.current = false;
      const key = origin.current;
      // Cleared so that one press is answered once; a control that has gone falls back to the main
      // button.
      origin.current = undefined;
      if (key) requestFocus(nodes.node(key) ?? nodes.node("play"));
    }, [nodes]),
  );

  const playedFrom = useCallback((key: string) => {
    origin.current = key;
  }, []);
  return { nodes, onPlayFocus: firstFocus.took, playedFrom };
}
