import { scrollersAround } from "../scroll/scroll-offset";
import { remainingScroll } from "../scroll/smooth-scroll";
import type { Box } from "./focus-search";

type Change = (edge: number) => number;

const changed = ({ left, top, right, bottom }: Box, x: Change, y: Change): Box => ({
  left: x(left),
  top: y(top),
  right: x(right),
  bottom: y(bottom),
});

/** Browsers lay out in 64ths of a pixel, but measure scaled views more finely: edges in one line would seem apart. */
const LAYOUT_PARTS = 64;
const toLayout: Change = (px) => Math.round(px * LAYOUT_PARTS) / LAYOUT_PARTS;

export const boxOf = (element: Element): Box => changed(element.getBoundingClientRect(), toLayout, toLayout);

/** The box of a control as if it hadn't grown with focus, which it does by itself or together with its frame. */
function ungrownBoxOf(control: Element): Box {
  for (const view of [control, control.parentElement]) {
    const { transform, transformOrigin } = getComputedStyle(view ?? control);
    if (!view || !transform.startsWith("matrix(")) continue;
    const scale = Number.parseFloat(transform.slice("matrix(".length));
    const [x = 0, y = 0] = transformOrigin.split(" ").map(Number.parseFloat);
    const { left, top } = view.getBoundingClientRect();
    const shrunkTo =
      (fixed: number): Change =>
      (edge) =>
        toLayout(fixed + (edge - fixed) / scale);
    return changed(control.getBoundingClientRect(), shrunkTo(left + x * scale), shrunkTo(top + y * scale));
  }
  return boxOf(control);
}

/**
 * Measures for a move from this control. Android's search looks at the layout, not at how large a control is drawn, and
 * a quick key leads where a slow one would: the scroll views around the control count as if they had come to rest.
 */
export function measureFrom(control: Element): (element: Element) => Box {
  const gliding = scrollersAround(control)
    .map((scroller) => ({ scroller, ...remainingScroll(scroller) }))
    .filter(({ x, y }) => x !== 0 || y !== 0);
  return (element) => {
    const box = element === control ? ungrownBoxOf(control) : boxOf(element);
    const around = gliding.filter(({ scroller }) => scroller.contains(element));
    const x = around.reduce((sum, glide) => sum + glide.x, 0);
    const y = around.reduce((sum, glide) => sum + glide.y, 0);
    return changed(
      box,
      (edge) => edge - x,
      (edge) => edge - y,
    );
  };
}
