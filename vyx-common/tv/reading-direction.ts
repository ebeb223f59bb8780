/** A row in "reading" order is mirrored right to left; a time line or a keypad keeps its "ltr" order. */
export type RowOrder = "reading" | "ltr";

/** Where a platform counts horizontal scroll offsets from. */
export type ScrollOrigin = "left" | "start";

export const isRtl = (direction: string | undefined): boolean => direction === "rtl";

export const scrollOrigin = (platform: string): ScrollOrigin =>
  platform === "android" || platform === "ios" ? "left" : "start";

/** The way that a left or right key leads along a row: 1 to the next item, -1 to the previous. */
export function inlineStep(action: string, direction: string, order: RowOrder = "reading"): 1 | -1 | null {
  if (action !== "focusLeft" && action !== "focusRight") return null;
  const mirrored = order === "reading" && isRtl(direction);
  return (action === "focusRight") === mirrored ? -1 : 1;
}

export function mirrorAction<Action extends string>(action: Action): Action | "focusLeft" | "focusRight" {
  if (action === "focusLeft") return "focusRight";
  return action === "focusRight" ? "focusLeft" : action;
}

/** The index that a left or right key leads to in a row; null when nothing moves. */
export function moveAlong(
  length: number,
  index: number,
  action: string,
  direction: string,
  order: RowOrder = "reading",
  step = 1,
): number | null {
  const sign = inlineStep(action, direction, order);
  if (sign === null || index < 0 || index >= length) return null;
  const target = Math.min(length - 1, Math.max(0, index + sign * Math.max(1, step)));
  return target === index ? null : target;
}

export const onScreenOrder = <Item>(
  items: readonly Item[],
  direction: string,
  order: RowOrder = "reading",
): Item[] => (order === "reading" && isRtl(direction) ? [...items].reverse() : [...items]);

/** The offset to hand to a scroll view for a distance scrolled from the row's reading start. */
export function nativeScrollX(
  offset: number,
  largestOffset: number,
  direction: string,
  origin: ScrollOrigin,
): number {
  const limit = Math.max(0, largestOffset);
  const held = Math.min(limit, Math.max(0, offset));
  return isRtl(direction) && origin === "left" ? limit - held : held;
}
