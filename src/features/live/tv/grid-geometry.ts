import {
  type GuideDay,
  type GuideRow,
  nowLineX,
  onCatchUp,
  type Programme,
  type RulerMark,
  rulerMarks,
  stateAt,
  withinDay,
} from "vyx-common/models/live";
import type { LiveLayout } from "./live-layout";

const MINUTE_MS = 60_000;
const LEAD_MIN = 10;

export type GridScale = Pick<LiveLayout, "pxPerMin" | "blockGap">;
export type GridRows = Pick<LiveLayout, "ruler" | "cell" | "rowGap">;

export interface CellBox {
  x: number;
  width: number;
}

const spanOf = ({ start, end }: GuideDay) => ({ start: Date.parse(start), end: Date.parse(end) });

export function guideWidth(day: GuideDay, { pxPerMin }: Pick<LiveLayout, "pxPerMin">): number {
  const { start, end } = spanOf(day);
  return Math.round(((end - start) / MINUTE_MS) * pxPerMin);
}

/** Not rounded. What lies outside of the day is put at its edge. */
export function timeX(atMs: number, day: GuideDay, { pxPerMin }: Pick<LiveLayout, "pxPerMin">): number {
  const { start, end } = spanOf(day);
  return ((Math.min(end, Math.max(start, atMs)) - start) / MINUTE_MS) * pxPerMin;
}

export function cellBox(
  programme: Programme,
  day: GuideDay,
  { pxPerMin, blockGap }: GridScale,
): CellBox | null {
  const span = spanOf(day);
  const part = withinDay(programme, span);
  if (!part) return null;
  const width = Math.round(((part.end - part.start) / MINUTE_MS) * pxPerMin - blockGap);
  return {
    x: Math.round(((part.start - span.start) / MINUTE_MS) * pxPerMin),
    width: Math.max(1, width),
  };
}

export const rulerTicks = (day: GuideDay, { pxPerMin }: Pick<LiveLayout, "pxPerMin">): RulerMark[] =>
  rulerMarks(day, pxPerMin).map(({ x, at }) => ({ x: Math.round(x), at }));

/** Null when now isn't on that day. */
export const nowX = (day: GuideDay, nowMs: number, layout: Pick<LiveLayout, "pxPerMin">): number | null =>
  nowLineX(day, nowMs) === null ? null : timeX(nowMs, day, layout);

/** Where a day's grid is opened: at now, else just before the first programme that the viewer can do something with. */
export function guideScrollX(
  rows: readonly GuideRow[],
  day: GuideDay,
  nowMs: number,
  layout: GridScale & Pick<LiveLayout, "nowInset">,
): number {
  const now = nowX(day, nowMs, layout);
  if (now !== null) return Math.max(0, Math.round(now - layout.nowInset));
  const isAhead = Date.parse(day.start) > nowMs;
  const isWanted = (p: Programme) => (isAhead ? stateAt(p, nowMs) === "later" : onCatchUp(p, nowMs));
  let first: number | null = null;
  for (const { blocks } of rows) {
    // The blocks are in order.
    const block = blocks.find(({ p }) => isWanted(p));
    const box = block && cellBox(block.p, day, layout);
    if (box && (first === null || box.x < first)) first = box.x;
  }
  return first === null ? 0 : Math.max(0, first - Math.round(LEAD_MIN * layout.pxPerMin));
}

export const rowTop = (row: number, { ruler, cell, rowGap }: GridRows): number =>
  ruler + row * (cell + rowGap) + rowGap;
