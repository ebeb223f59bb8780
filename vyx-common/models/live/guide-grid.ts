import type { GuideChannel, GuideDay, Programme } from "../content";
import type { GuideBlock, GuideRow } from "./guide-records";
import { onCatchUp } from "./programme-state";
import { timesOf } from "./programme-times";

const MINUTE_MS = 60_000;

/** All widths and places here are guide px, counted from the day's start along the reading direction. */
export const PX_PER_MIN = 2.5;
/** Taken off the end of every block. */
export const BLOCK_GAP = 4;
/** Between the edge of what is seen and the line of now. */
export const NOW_INSET = 150;

const CATCH_UP_INSET = 10 * PX_PER_MIN;
const RULER_STEP_MIN = 30;

export interface RulerMark {
  x: number;
  at: string;
}

interface Span {
  /** Milliseconds. */
  start: number;
  end: number;
}

const spanOf = ({ start, end }: GuideDay): Span => ({ start: Date.parse(start), end: Date.parse(end) });

export function dayMinutes(day: GuideDay): number {
  const { start, end } = spanOf(day);
  return Math.round((end - start) / MINUTE_MS);
}

export const dayWidth = (day: GuideDay): number => dayMinutes(day) * PX_PER_MIN;

/** A mark every half an hour, for a grid of any scale. */
export function rulerMarks(day: GuideDay, pxPerMin = PX_PER_MIN): RulerMark[] {
  const { start } = spanOf(day);
  return Array.from({ length: Math.ceil(dayMinutes(day) / RULER_STEP_MIN) }, (_, index) => {
    const minutes = index * RULER_STEP_MIN;
    return { x: minutes * pxPerMin, at: new Date(start + minutes * MINUTE_MS).toISOString() };
  });
}

function partWithin(times: Span, day: Span): Span | null {
  const start = Math.max(times.start, day.start);
  const end = Math.min(times.end, day.end);
  return end > start ? { start, end } : null;
}

/** The part of a programme that lies in a day; null for none. */
export const withinDay = (programme: Programme, day: Span) => partWithin(timesOf(programme), day);

const boxOf = (part: Span, day: Span): Omit<GuideBlock, "p"> => ({
  x: ((part.start - day.start) / MINUTE_MS) * PX_PER_MIN,
  width: Math.max(1, ((part.end - part.start) / MINUTE_MS) * PX_PER_MIN - BLOCK_GAP),
});

export function blockBox(programme: Programme, day: GuideDay) {
  const span = spanOf(day);
  const part = withinDay(programme, span);
  return part && boxOf(part, span);
}

// A guide has thousands of programmes. Looking up the times of each takes longer than laying out a day of them.
const knownTimes = new WeakMap<GuideChannel, readonly Span[]>();

function programmeTimes(channel: GuideChannel): readonly Span[] {
  const known = knownTimes.get(channel);
  if (known) return known;
  const times = channel.programmes.map(timesOf);
  knownTimes.set(channel, times);
  return times;
}

function rowIn(channel: GuideChannel, day: Span): GuideRow {
  const blocks: GuideBlock[] = [];
  programmeTimes(channel).forEach((times, at) => {
    const p = channel.programmes[at];
    const part = partWithin(times, day);
    if (p && part) blocks.push({ p, ...boxOf(part, day) });
  });
  // Of programmes that begin together the longest is first: the others then lie on top of it.
  return { channel, blocks: blocks.sort((one, other) => one.x - other.x || other.width - one.width) };
}

// A reminder changes one channel of a hundred. The others keep their rows, which then don't re-render.
const lastRows = new WeakMap<GuideChannel, { start: number; end: number; row: GuideRow }>();

/** One row a channel. */
export function rowsForDay(channels: readonly GuideChannel[], day: GuideDay): GuideRow[] {
  const span = spanOf(day);
  return channels.map((channel) => {
    const last = lastRows.get(channel);
    if (last?.start === span.start && last.end === span.end) return last.row;
    const row = rowIn(channel, span);
    lastRows.set(channel, { ...span, row });
    return row;
  });
}

export const rowHasNoProgrammes = ({ blocks }: GuideRow): boolean => blocks.length === 0;

export function nowLineX(day: GuideDay, nowMs: number): number | null {
  const { start, end } = spanOf(day);
  return start <= nowMs && nowMs < end ? ((nowMs - start) / MINUTE_MS) * PX_PER_MIN : null;
}

/** Where a day's grid is opened: at now, else at the first programme that can still be caught up with. */
export function initialScrollX(rows: readonly GuideRow[], day: GuideDay, nowMs: number): number {
  const now = nowLineX(day, nowMs);
  if (now !== null) return Math.max(0, now - NOW_INSET);
  const caughtUp = rows.flatMap(({ blocks }) => blocks.filter(({ p }) => onCatchUp(p, nowMs)));
  const first = caughtUp.reduce((least, { x }) => Math.min(least, x), Number.POSITIVE_INFINITY);
  return Number.isFinite(first) ? Math.max(0, first - CATCH_UP_INSET) : 0;
}

export const viewportResized = (before: number | undefined, width: number): boolean =>
  before !== undefined && Math.abs(width - before) >= 1;
