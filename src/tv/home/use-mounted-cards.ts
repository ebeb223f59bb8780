import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../../platform/timers";
import { type CardWindow, mountedCards, sameCards, stepTowards } from "./card-window";

/**
 * The cards of a rail that are mounted, and what to tell of the one that takes focus. More of them come one by one, each
 * at once: a transition would wait until a held key is let go, and leave focus without a next card.
 */
export function useMountedCards(count: number, shown: number): [CardWindow, (col: number) => void] {
  const [mounted, setMounted] = useState(() => mountedCards(null, count, shown));
  const latest = useRef(mounted);
  const centre = useRef<number>(null);
  const wanted = useRef(() => mountedCards(centre.current, count, shown));
  const cancel = useRef<Unsubscribe>(undefined);

  const mount = useCallback((next: CardWindow) => {
    if (!sameCards(latest.current, next)) setMounted(next);
    latest.current = next;
  }, []);

  useLayoutEffect(() => {
    wanted.current = () => mountedCards(centre.current, count, shown);
    mount(wanted.current());
  }, [count, shown, mount]);
  useEffect(() => () => cancel.current?.(), []);

  const follow = useCallback(
    (col: number) => {
      centre.current = col;
      const step = () => {
        const target = wanted.current();
        mount(stepTowards(latest.current, target));
        cancel.current = sameCards(latest.current, target) ? undefined : timers.after(0, step);
      };
      cancel.current ??= timers.after(0, step);
    },
    [mount],
  );
  return [mounted, follow];
}
