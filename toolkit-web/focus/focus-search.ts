export type Direction = "up" | "down" | "left" | "right";

export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** A box as seen by a viewer who moves to the right: `start` and `end` along the move, `low` and `high` across it. */
interface Span {
  start: number;
  end: number;
  low: number;
  high: number;
}

const MAJOR_WEIGHT = 13;

function along(direction: Direction, { left, top, right, bottom }: Box): Span {
  switch (direction) {
    case "right":
      return { start: left, end: right, low: top, high: bottom };
    case "left":
      return { start: -right, end: -left, low: top, high: bottom };
    case "down":
      return { start: top, end: bottom, low: left, high: right };
    case "up":
      return { start: -bottom, end: -top, low: left, high: right };
  }
}

/** What isn't shown has no size. */
const isShown = ({ left, top, right, bottom }: Box) => left < right || top < bottom;

const isAhead = (from: Span, to: Span) =>
  (from.start < to.start || from.end <= to.start) && from.end < to.end;

const inBeam = (from: Span, to: Span) => to.high > from.low && to.low < from.high;

const gap = (from: Span, to: Span) => Math.max(0, to.start - from.end);

const gapToFarEdge = (from: Span, to: Span) => Math.max(1, to.end - from.end);

function distance(from: Span, to: Span): number {
  const major = gap(from, to);
  const minor = (from.low + from.high - to.low - to.high) / 2;
  return MAJOR_WEIGHT * major * major + minor * minor;
}

/** Whether `a` wins over `b` for lying in the beam: always sideways, but up and down only when no farther than all of `b`. */
function beamWins(sideways: boolean, from: Span, a: Span, b: Span): boolean {
  if (!inBeam(from, a) || inBeam(from, b)) return false;
  return sideways || b.start < from.end || gap(from, a) < gapToFarEdge(from, b);
}

/** The index of the candidate that a direction key leads to by Android's rules, or −1. */
export function searchFocus(direction: Direction, from: Box, candidates: readonly Box[]): number {
  const sideways = direction === "left" || direction === "right";
  const source = along(direction, from);
  let best: Span | undefined;
  let bestIndex = -1;
  candidates.forEach((box, index) => {
    const span = along(direction, box);
    if (!isShown(box) || !isAhead(source, span)) return;
    const better =
      !best ||
      beamWins(sideways, source, span, best) ||
      (!beamWins(sideways, source, best, span) && distance(source, span) < distance(source, best));
    if (!better) return;
    best = span;
    bestIndex = index;
  });
  return bestIndex;
}

/** Where a search begins that comes from the whole of what it searches. */
export const cornerBefore = (direction: Direction, { left, top, right, bottom }: Box): Box =>
  direction === "down" || direction === "right"
    ? { left, top, right: left, bottom: top }
    : { left: right, top: bottom, right, bottom };

/** The index of the candidate closest to a place, whatever the direction, or −1. */
export function nearest(to: Box, candidates: readonly Box[]): number {
  let bestIndex = -1;
  let bestDistance = Number.POSITIVE_INFINITY;
  candidates.forEach((box, index) => {
    const x = Math.max(0, box.left - to.right, to.left - box.right);
    const y = Math.max(0, box.top - to.bottom, to.top - box.bottom);
    const distance = x * x + y * y;
    if (distance >= bestDistance) return;
    bestDistance = distance;
    bestIndex = index;
  });
  return bestIndex;
}
