import { timers } from "../../platform/timers";
import { remoteKeyCount } from "../../tv/remote";

/** Longer than the time between two keys of a viewer who is on their way somewhere. */
export const PAUSE_MS = 400;

/** Does one chore after each pause in which no key was pressed: each may take as long as several frames. */
export function runWhenIdle(chores: readonly (() => unknown)[]): void {
  const [chore, ...later] = chores;
  if (!chore) return;
  const keys = remoteKeyCount();
  timers.after(PAUSE_MS, () => {
    if (remoteKeyCount() !== keys) return runWhenIdle(chores);
    runWhenIdle(later);
    chore();
  });
}
