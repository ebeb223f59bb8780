import type { Unsubscribe } from "vyx-common/models/ports";
import { isTV } from "../platform/device";
import { timers } from "../platform/timers";
import { type FocusTarget, viewOf } from "./focus-target";
import { isOnShow } from "./on-show";
import { remoteKeyCount } from "./remote";

/** A screen may need this long until its first control can take focus. */
export const FOCUS_RETRY_MS: readonly number[] = [0, 80, 300, 800, 1500, 3000];

/** True when the request was sent, which doesn't say that focus moved. */
export function requestFocus(target: FocusTarget): boolean {
  const view = isTV() ? viewOf(target) : null;
  if (!view || typeof view === "number" || !view.requestTVFocus || !isOnShow(view)) return false;
  try {
    view.requestTVFocus();
    return true;
  } catch {
    return false;
  }
}

/** Requests focus at each time of the schedule, until it is done or the viewer has pressed a key. */
export function requestFocusUntil(
  target: FocusTarget,
  done: () => boolean,
  scheduleMs: readonly number[] = FOCUS_RETRY_MS,
): Unsubscribe {
  if (!isTV()) return () => {};
  const keys = remoteKeyCount();
  function step() {
    if (!done() && remoteKeyCount() === keys) requestFocus(target);
  }
  const cancels = scheduleMs.map((ms) => timers.after(ms, step));
  return () => {
    for (const cancel of cancels) cancel();
  };
}

/** Requests focus at once as well: a key pressed before the first timer ends the schedule. */
export function claimFocus(target: FocusTarget, done: () => boolean): Unsubscribe {
  requestFocus(target);
  return requestFocusUntil(target, done);
}

export const preferredFocus = (on = true): { hasTVPreferredFocus?: true } =>
  on && isTV() ? { hasTVPreferredFocus: true } : {};
