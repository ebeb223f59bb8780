import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import type { Unsubscribe } from "vyx-common/models/ports";
import { whenIdle } from "../../platform/view/idle";
import {
  type CardWindow,
  firstShown,
  mountedCards,
  sameCards,
  stepTowards,
  withWayBack,
} from "./card-window";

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
  /** Call it for each card that takes focus. */
  onColumn(col: number): void;
}

/** A rail at its start mounts only what shows: most rails are passed through. */
const wantedOf = ({ col, items, shown }: Omit<Rail, "mounted">): CardWindow =>
  col === 0 ? { from: 0, to: Math.min(items.length, shown) } : mountedCards(col, items.length, shown);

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
  startCol = 0,
): MountedCards {
  const [rail, setRail] = useState(() => arranged({ items, shown, col: startCol }));
  if (rail.items !== items || rail.shown !== shown) {
    // A track that has become shorter has scrolled back, and stays there when it grows again.
    const kept = firstShown(rail.col, items.length, shown);
    setRail(arranged({ items, shown, col: focusedCol?.() ?? kept }));
  }

  /** The column that took focus since the last step. It says nothing about other items. */
  const reached = useRef<{ col: number; items: Rail["items"] }>(undefined);
  const drawn = useRef(rail);
  useLayoutEffect(() => {
    drawn.current = rail;
  }, [rail]);

  const cancel = useRef<Unsubscribe>(undefined);
  const stepSoon = useCallback(() => {
    cancel.current ??= whenIdle(() => {
      const last = reached.current;
      reached.current = undefined;
      cancel.current = undefined;
      setRail((now) => stepped({ ...now, col: last?.items === now.items ? last.col : now.col }));
    });
  }, []);

  const onColumn = useCallback(
    (col: number) => {
      const before = reached.current?.items === drawn.current.items ? reached.current.col : drawn.current.col;
      if (col === before) return;
      reached.current = { col, items: drawn.current.items };
      // No pause may come before the next key, which needs a next card and to know whether it may leave the rail.
      if (col === 0 || before === 0 || col === drawn.current.mounted.from) {
        setRail((now) => ({ ...now, col, mounted: withWayBack(now.mounted, col) }));
      }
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
  return { ...rail.mounted, isAtStart: rail.col === 0, onColumn };
}
