import { clamp } from "vyx-common/models/values";

export interface RailTrack {
  count: number;
  itemWidth: number;
  gap: number;
  /** At both ends. */
  padding: number;
}

export interface PagePlace {
  current: number;
  top: number;
  height: number;
  viewport: number;
  content: number;
  /** Kept free above and below a row. */
  inset: number;
  /** The row at the top, which brings the header with it. */
  first?: boolean;
}

export const railContentWidth = ({ count, itemWidth, gap, padding }: RailTrack): number =>
  2 * padding + (count > 0 ? count * itemWidth + (count - 1) * gap : 0);

export const largestRailOffset = (track: RailTrack, viewport: number): number =>
  Math.max(0, railContentWidth(track) - viewport);

/** Puts the focused card at the start of its rail until the rail's end shows. Counts from the reading start. */
export function railScrollX({
  col,
  viewport,
  ...track
}: RailTrack & { col: number; viewport: number }): number {
  const shown = clamp(col, 0, Math.max(0, track.count - 1));
  return clamp(shown * (track.itemWidth + track.gap), 0, largestRailOffset(track, viewport));
}

/** Moves the page as little as it takes to show the whole row. */
export function pageScrollY(place: PagePlace): number {
  const { current, top, height, viewport, content, inset, first = false } = place;
  if (first && top + height <= viewport) return 0;
  const highest = top - inset;
  const lowest = top + height + inset - viewport;
  const fits = height + 2 * inset <= viewport;
  const offset = first || !fits ? highest : clamp(current, lowest, highest);
  return clamp(offset, 0, Math.max(0, content - viewport));
}
