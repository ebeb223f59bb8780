import type { Programme, ProgrammeState } from "../content";
import { timesOf } from "./programme-times";

const MINUTE_MS = 60_000;

export function stateAt(programme: Programme, atMs: number): ProgrammeState {
  const { start, end } = timesOf(programme);
  if (atMs < start) return "later";
  return atMs < end ? "now" : "past";
}

/** Over, and still to be watched. */
export const onCatchUp = (programme: Programme, atMs: number): boolean =>
  stateAt(programme, atMs) === "past" && atMs < timesOf(programme).catchUpUntil;

export function progressPercent(programme: Programme, atMs: number): number {
  const { start, end } = timesOf(programme);
  return end > start ? Math.min(100, Math.max(0, ((atMs - start) / (end - start)) * 100)) : 0;
}

export const minutesLeft = (programme: Programme, atMs: number): number =>
  Math.max(1, Math.ceil((timesOf(programme).end - atMs) / MINUTE_MS));

/** The last moment up to now at which one of these programmes began, ended or left catch-up: all are now as they were then. */
export function lastChange(blocks: readonly { p: Programme }[], nowMs: number): number {
  let last = Number.NEGATIVE_INFINITY;
  const note = (change: number) => {
    if (change <= nowMs && change > last) last = change;
  };
  for (const { p } of blocks) {
    const { start, end, catchUpUntil } = timesOf(p);
    note(start);
    note(end);
    note(catchUpUntil);
  }
  return last;
}
