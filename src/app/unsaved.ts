import { timers } from "../platform/timers";

const LONGEST_WAIT_MS = 3000;

const unsaved = new Set<Promise<unknown>>();

/** Has a restart wait for a viewer's change that the service is still to take. Returns the same promise. */
export function beforeRestart<Result>(saving: Promise<Result>): Promise<Result> {
  const forget = () => void unsaved.delete(saving);
  unsaved.add(saving);
  saving.then(forget, forget);
  return saving;
}

async function everythingSaved() {
  while (unsaved.size > 0) await Promise.allSettled(unsaved);
}

/** Resolves once nothing is unsaved, or after a short while with a service that doesn't respond. */
export const savedOrLate = (): Promise<void> =>
  Promise.race([
    everythingSaved(),
    new Promise<void>((resolve) => void timers.after(LONGEST_WAIT_MS, resolve)),
  ]);
