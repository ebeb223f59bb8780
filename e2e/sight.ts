/*
 * Runs inside the page and examines the focused control step by step: whether it has focus, rests,
 * is visible, fits its surroundings and lies on top. The first check that fails ends it with a
 * sentence naming the control, so later checks can rely on a control at rest.
 */
import type { Page } from "@playwright/test";

/** What keeps a viewer from seeing the whole of the focused control, or "" where nothing does. */
export const obstructionOf = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const control = document.activeElement;
    if (!(control instanceof HTMLElement) || control === document.body) return "nothing has focus";
    const name = control.dataset.testid ?? control.ariaLabel ?? control.outerHTML.slice(0, 120);
    const placeOf = () => {
      const { left, top, right, bottom } = control.getBoundingClientRect();
      return { left, top, right, bottom };
    };
    // Measured twice, 100 ms apart, to catch an animation. Focus is checked again afterwards, as
    // it may have moved meanwhile.
    let place = placeOf();
    await new Promise((resolve) => setTimeout(resolve, 100));
    const before = JSON.stringify(place);
    place = placeOf();
    if (JSON.stringify(place) !== before) return `${name} is moving`;
    if (document.activeElement !== control) return `focus moved on from ${name}`;
    if (!control.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
      return `${name} is hidden`;

    // Starts as the viewport and shrinks to what all clipping ancestors leave visible.
    const room = { left: 0, top: 0, right: innerWidth, bottom: innerHeight };
    for (let around = control.parentElement; around; around = around.parentElement) {
      if (getComputedStyle(around).overflow === "visible") continue;
      const { left, top, right, bottom } = around.getBoundingClientRect();
      room.left = Math.max(room.left, left);
      room.top = Math.max(room.top, top);
      room.right = Math.min(room.right, right);
      room.bottom = Math.min(room.bottom, bottom);
    }
    // A control of 50 in a room of 100 has to show at least 49. One of 200 can't fit, so 95 is
    // enough.
    const isCut = (start: number, end: number, from: number, to: number) =>
      // What is longer than its room fills it, but for the room of its ring.
      Math.min(end, to) - Math.max(start, from) < Math.min(end - start - 1, 0.95 * (to - from));
    const numbers = ({ left, top, right, bottom }: typeof room) => [left, top, right, bottom].map(Math.round);
    if (
      isCut(place.left, place.right, room.left, room.right) ||
      isCut(place.top, place.bottom, room.top, room.bottom)
    ) {
      return `${name} at ${numbers(place)} is cut by ${numbers(room)}`;
    }

    const [left, right] = [Math.max(place.left, room.left), Math.min(place.right, room.right)];
    const [top, bottom] = [Math.max(place.top, room.top), Math.min(place.bottom, room.bottom)];
    for (const across of [0.2, 0.5, 0.8]) {
      for (const down of [0.2, 0.5, 0.8]) {
        const hit = document.elementFromPoint(left + across * (right - left), top + down * (bottom - top));
        // An ancestor or descendant at the point isn't a cover. Nine points are tried within the
        // visible part.
        if (hit && !control.contains(hit) && !hit.contains(control)) {
          const cover =
            hit.closest<HTMLElement>("[data-testid]")?.dataset.testid ?? hit.outerHTML.slice(0, 120);
          return `${name} is covered by ${cover}`;
        }
      }
    }
    return "";
  });
