/** Moves in one direction that follow each other this closely come from a key that is held. */
export const REPEAT_GAP_MS = 150;

export interface HoldStep {
  afterMs: number;
  /** Cards that one repeat covers. */
  step: number;
}

export const RAIL_HOLD_STEPS: readonly HoldStep[] = [
  { afterMs: 0, step: 1 },
  { afterMs: 1000, step: 2 },
  { afterMs: 2500, step: 4 },
];

export interface Move {
  /** Continues a hold. */
  held: boolean;
  heldMs: number;
  step: number;
}

export interface HoldTracker {
  move(direction: string, at: number): Move;
  reset(): void;
}

export const holdStep = (heldMs: number, steps = RAIL_HOLD_STEPS): number =>
  Math.max(1, steps.findLast(({ afterMs }) => afterMs <= heldMs)?.step ?? 1);

export function createHoldTracker(gapMs = REPEAT_GAP_MS, steps = RAIL_HOLD_STEPS): HoldTracker {
  let last: { direction: string; at: number } | null = null;
  let heldSince = 0;
  return {
    move(direction, at) {
      const sinceMs = last?.direction === direction ? at - last.at : -1;
      const held = sinceMs >= 0 && sinceMs <= gapMs;
      if (!held) heldSince = at;
      last = { direction, at };
      const heldMs = at - heldSince;
      return { held, heldMs, step: held ? holdStep(heldMs, steps) : 1 };
    },
    reset() {
      last = null;
    },
  };
}
