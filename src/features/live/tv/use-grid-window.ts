import { startTransition, useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import type { GuideDay, GuideRow } from "vyx-common/models/live";
import { clamp } from "vyx-common/models/values";
import { afterFrame } from "../../../platform/view/after-frame";
import type { ScrollAxis } from "../../../tv/scroll-axis";
import type { LiveFocus } from "./create-live-focus";
import type { LiveScroll } from "./create-live-scroll";
import { guideScrollX, guideWidth } from "./grid-geometry";
import { gridWindow, NOTHING_AHEAD, sameWindow } from "./grid-window";
import type { LiveLayout } from "./live-layout";

interface Grid {
  rows: readonly GuideRow[];
  day: GuideDay;
  now: number;
  layout: LiveLayout;
  focus: LiveFocus;
  scroll: LiveScroll;
  /** Scrolls through the day, from left to right. */
  track: ScrollAxis;
}

const placeOf = ({ rows, layout, scroll, track }: Grid) => ({
  page: scroll.page.place(),
  track: track.place(),
  gridTop: scroll.gridTop(),
  rowStep: layout.cell + layout.rowGap,
  rows: rows.length,
  pxPerMin: layout.pxPerMin,
});

function opened(grid: Grid) {
  const { rows, day, now, layout, track } = grid;
  const largest = guideWidth(day, layout) + 2 * layout.rowGap - track.place().viewport;
  const x = clamp(guideScrollX(rows, day, now, layout), 0, Math.max(0, largest));
  const place = placeOf(grid);
  const window = gridWindow({ ...place, track: { ...place.track, current: x } }, NOTHING_AHEAD);
  return { dayStart: day.start, rows: rows.length, offset: { x, y: 0 }, window };
}

/** The mounted part of a day's grid and its initial offset. Mounts what shows first, more between key presses. */
export function useGridWindow(grid: Grid) {
  const { day, rows, focus, scroll, track } = grid;
  const [drawn, setDrawn] = useState(() => opened(grid));
  if (drawn.dayStart !== day.start) setDrawn(opened(grid));
  else if (drawn.rows !== rows.length)
    setDrawn({ ...drawn, rows: rows.length, window: gridWindow(placeOf(grid)) });

  const { x } = drawn.offset;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another day resets the scroll position, even to the same offset.
  useLayoutEffect(() => track.scrolled(x), [track, x, day.start]);

  const update = useEffectEvent(() => {
    const window = gridWindow(placeOf(grid));
    if (sameWindow(drawn.window, window)) return;
    const { dayStart } = drawn;
    const draw = () => setDrawn((now) => (now.dayStart === dayStart ? { ...now, window } : now));
    // The next key interrupts what isn't drawn yet, but must find a cell to go to.
    if (focus.isWaiting()) draw();
    else startTransition(draw);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a day that was just opened shows no more than it must.
  useEffect(() => {
    let cancel: (() => void) | undefined;
    const follow = () => {
      cancel ??= afterFrame(() => {
        cancel = undefined;
        update();
      });
    };
    follow();
    const unsubscribes = [scroll.page.onMove(follow), track.onMove(follow)];
    return () => {
      cancel?.();
      for (const unsubscribe of unsubscribes) unsubscribe();
    };
  }, [scroll, track, day.start]);
  return drawn;
}
