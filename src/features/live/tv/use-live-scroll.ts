import { useState } from "react";
import type { Programme } from "vyx-common/models/live";
import { focusReach } from "../../../tv/focus-reach";
import { createScrollAxis, trackScrollX } from "../../../tv/scroll-axis";
import type { LiveData } from "../use-live-data";
import { createLiveScroll } from "./create-live-scroll";
import { cellBox, guideScrollX, guideWidth } from "./grid-geometry";
import { dayViewport, type LiveLayout, LONGEST_GROWING } from "./live-layout";
import { useLatestCallback } from "./use-latest-callback";

/** Scrolls the page to what has focus, and the day along with the focused programme. */
export function useLiveScroll(
  window: { width: number; height: number },
  layout: LiveLayout,
  { rows, chip, now }: Pick<LiveData, "rows" | "chip" | "now">,
) {
  const latestLayout = useLatestCallback(() => layout);
  const [scroll] = useState(() => createLiveScroll(latestLayout));
  const [track] = useState(() => createScrollAxis("x", dayViewport(window)));

  function showCell(programme: Programme) {
    const box = chip && cellBox(programme, chip.day, layout);
    if (!box) return;
    const { current, viewport } = track.place();
    const padding = layout.rowGap;
    const item = { from: padding + box.x, size: box.width };
    const content = guideWidth(chip.day, layout) + 2 * padding;
    const inset = focusReach(Math.min(box.width, LONGEST_GROWING * layout.scale));
    track.to(trackScrollX({ current, viewport, content, item, inset }), true);
  }

  function showNow() {
    if (chip) track.to(guideScrollX(rows, chip.day, now, layout), true);
  }

  return { scroll, page: scroll.page, track, showCell, showNow };
}
