import type { Programme } from "../content";

export interface ProgrammeTimes {
  /** Milliseconds; NaN for a time that can't be read. */
  start: number;
  end: number;
  catchUpUntil: number;
}

// A guide has thousands of programmes, and reading their dates takes longer than all the rest of a day's grid.
const known = new WeakMap<Programme, ProgrammeTimes>();

export function timesOf(programme: Programme): ProgrammeTimes {
  const read = known.get(programme);
  if (read) return read;
  const times = {
    start: Date.parse(programme.start),
    end: Date.parse(programme.end),
    catchUpUntil: Date.parse(programme.catchUpUntil ?? ""),
  };
  known.set(programme, times);
  return times;
}
