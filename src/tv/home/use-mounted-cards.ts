import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import type { Unsubscribe } from "vyx-common/models/ports";
import { whenIdle } from "../../platform/idle";
import { type CardWindow, firstShown, mountedCards, sameCards, stepTowards } from "./card-window";

interface Rail {
  items: readonly unknown[];
  shown: number;
  /** The column that the track is scrolled to. */
  col: number;
  mounted: CardWindow;
}

export interface MountedCards extends CardWindow {
  /** The first card has focus, or would have it. */
  isAtStart: boolean;
  /** To be told of each card that takes focus. */
  onColumn(col: number): void;
}

const wantedOf = ({ col, items, shown }: Omit<Rail, "mounted">) => mountedCards(col, items.length, shown);

const arranged = (rail: Omit<Rail, "mounted">): Rail => ({ ...rail, mounted: wantedOf(rail) });

const stepped = (rail: Rail): Rail => ({ ...rail, mounted: stepTowards(rail.mounted, wantedOf(rail)) });

/**
 * The cards of a rail that are mounted. More of them come in the pauses between keys; a transition would wait until a
 * held key is let go, and leave focus without a next card.
 *
 * `focusedCol` is asked when the items change: the card that has focus stays mounted wherever it has moved to.
 */
export function useMountedCards(
  items: readonly unknown[],
  shown: number,
  focusedCol?: () => number | undefined,
): MountedCards {
  const [rail, setRail] = useState(() => arranged({ items, shown, col: 0 }));
  if (rail.items !== items || rail.shown !== shown) {
    // A track that has become shorter has scrolled back, and stays there when it grows again.
    const kept = firstShown(rail.col, items.length, shown);
    setRail(arranged({ items, shown, col: focusedCol?.() ?? kept }));
  }

  /** The column that took focus since the last step. */
  const reached = useRef<number>(undefined);
  const cancel = useRef<Unsubscribe>(undefined);
  const stepSoon = useCallback(() => {
    cancel.current ??= whenIdle(() => {
      const col = reached.current;
      reached.current = undefined;
      cancel.current = undefined;
      setRail((now) => stepped({ ...now, col: col ?? now.col }));
    });
  }, []);

  const isAtStart = rail.col === 0;
  const drawnAtStart = useRef(isAtStart);
  useLayoutEffect(() => {
    drawnAtStart.current = isAtStart;
  }, [isAtStart]);
  const onColumn = useCallback(
    (col: number) => {
      if (col === 0 && drawnAtStart.current) return;
      reached.current = col;
      // Whether focus may leave the rail must be known at the next key, however soon that comes.
      if ((col === 0) !== drawnAtStart.current) setRail((now) => ({ ...now, col }));
      stepSoon();
    },
    [stepSoon],
  );

  useEffect(() => {
    if (!sameCards(rail.mounted, wantedOf(rail))) stepSoon();
  }, [rail, stepSoon]);
  useEffect(
    () => () => {
      cancel.current?.();
      cancel.current = undefined;
    },
    [],
  );
  return { ...rail.mounted, isAtStart, onColumn };
}
