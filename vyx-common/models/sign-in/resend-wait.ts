/** Whole seconds until a new code may be asked for. */
export const resendRemaining = (sentAtMs: number, resendSec: number, nowMs: number): number =>
  Math.max(0, Math.ceil(resendSec - (nowMs - sentAtMs) / 1000));

/** "1:05". */
export const mmss = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
