import { steadyTimers } from "../platform/timers";
import { requestFocus } from "./focus-request";
import type { FocusView } from "./focus-target";

const ATTEMPTS_MS = [0, 80, 300] as const;
const GIVE_UP_MS = 600;
/** Focus that the platform sets right after the return isn't the viewer's choice. */
const GRACE_MS = 200;

export interface FocusResume<Control> {
  note(control: Control): void;
  forget(control: Control): void;
  onAppState(state: string): void;
}

/** Gives focus back to the control that had it when the application went to the background. */
export function createResume<Control>({ focus }: { focus(control: Control): unknown }): FocusResume<Control> {
  let noted: Control | null = null;
  let saved: Control | null = null;
  let restoring: Control | null = null;
  let isAway = false;
  let returnedAt = Number.NEGATIVE_INFINITY;
  /** A restore goes on only while this is what it was when it began. */
  let generation = 0;

  function turnTo(control: Control | null): number {
    restoring = control;
    generation += 1;
    return generation;
  }

  function restore(control: Control) {
    const own = turnTo(control);
    const at = (ms: number, act: () => unknown) => steadyTimers.after(ms, () => generation === own && act());
    for (const ms of ATTEMPTS_MS) at(ms, () => focus(control));
    at(GIVE_UP_MS, () => turnTo(null));
  }

  return {
    note(control) {
      if (isAway) return;
      if (restoring === null || control !== restoring) {
        if (steadyTimers.now() - returnedAt < GRACE_MS) return;
        noted = control;
      }
      turnTo(null);
    },
    forget(control) {
      if (noted === control) noted = null;
      if (saved === control) saved = null;
    },
    onAppState(state) {
      if (state !== "active") {
        if (!isAway) saved = noted;
        isAway = true;
        turnTo(null);
        return;
      }
      if (!isAway) return;
      isAway = false;
      returnedAt = steadyTimers.now();
      const control = saved;
      saved = null;
      if (control !== null) restore(control);
    },
  };
}

export const resume = createResume<FocusView>({ focus: requestFocus });
