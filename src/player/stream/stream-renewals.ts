import type { Timers } from "vyx-common/models/ports";

/** After so long without a moving picture, another stream isn't worth the wait. */
const PATIENCE_MS = 30_000;

export interface StreamRenewalsOptions {
  /** Whether a broken stream may be replaced without asking, by the times of the earlier replacements. */
  renewalAllowed(renewalTimes: readonly number[], now: number): boolean;
  now: Timers["now"];
}

/** Decides whether another stream takes a broken one's place without the viewer's doing. */
export function createStreamRenewals({ renewalAllowed, now }: StreamRenewalsOptions) {
  let times: readonly number[] = [];
  let waitingSince = now();
  let hasPlayed = false;

  return {
    /** The viewer begins to wait for a picture. */
    waits() {
      waitingSince = now();
      hasPlayed = false;
    },
    played() {
      hasPlayed = true;
    },
    /** Counts the replacement, if there is to be one. */
    renews(): boolean {
      const at = now();
      if (hasPlayed) waitingSince = at;
      hasPlayed = false;
      if (at - waitingSince >= PATIENCE_MS || !renewalAllowed(times, at)) return false;
      times = [...times, at];
      return true;
    },
  };
}
