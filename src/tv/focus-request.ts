import type { Unsubscribe } from "vyx-common/models/ports";
import { isTV } from "../platform/device";
import { timers } from "../platform/timers";
import { type FocusTarget, viewOf } from "./focus-target";
import { remoteKeyCount } from "./remote";

/** A screen may need this long until its first control can take focus. */
export const FOCUS_RETRY_MS: readonly number[] = [0, 80, 300, 800, 1500, 3000];

/** True when the platform was asked, which doesn't say that focus moved. */
export function requestFocus(target: FocusTarget): boolean {
  const view = isTV() ? viewOf(target) : null;
  if (!view || typeof view === "number" || !view.requestTVFocus) return false;
  try {
    view.requestTVFocus();
    return true;
  } catch {
    return false;
  }
}

/** Asks again at each time of the schedule, unless it is done or the viewer has pressed a key since. */
export function requestFocusUntil(
  target: FocusTarget,
  done: () => boolean,
  scheduleMs: readonly number[] = FOCUS_RETRY_MS,
): Unsubscribe {
  if (!isTV()) return () => {};
  const keys = remoteKeyCount();
  let timesDone = 0;
  function ask() {
    if (done()) timesDone += 1;
    // A control that has kept its focus for a while loses it to a key, which is reported only at its release.
    else if (timesDone < 2 && remoteKeyCount() === keys) requestFocus(target);
  }
  const cancels = scheduleMs.map((ms) => timers.after(ms, ask));
  return () => {
    for (const cancel of cancels) cancel();
  };
}

/** Asks at once as well: a key that comes before the first timer ends the schedule. */
export function claimFocus(target: FocusTarget, done: () => boolean): Unsubscribe {
  requestFocus(target);
  return requestFocusUntil(target, done);
}

export const preferredFocus = (on = true): { hasTVPreferredFocus?: true } =>
  on && isTV() ? { hasTVPreferredFocus: true } : {};
