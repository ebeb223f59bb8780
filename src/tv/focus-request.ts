import type { Unsubscribe } from "vyx-common/models/ports";
import { isTV } from "../platform/device";
import { timers } from "../platform/timers";
import { type FocusTarget, type FocusView, viewOf } from "./focus-target";
import { onRecordedFocus, recordedFocus } from "./recorded-focus";
import { remoteKeyCount } from "./remote";

/** A screen may need this long until its first control can take focus. */
export const FOCUS_RETRY_MS: readonly number[] = [0, 80, 300, 800, 1500, 3000];

/** A key that moves focus is reported only at its release. */
const KEY_RELEASE_MS = 150;

/** True when the request was sent, which doesn't say that focus moved. */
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

/** Requests focus at each time of the schedule, until it is done or the viewer has pressed a key. */
export function requestFocusUntil(
  target: FocusTarget,
  done: () => boolean,
  scheduleMs: readonly number[] = FOCUS_RETRY_MS,
): Unsubscribe {
  if (!isTV()) return () => {};
  const keys = remoteKeyCount();
  let timesDone = 0;
  /** What had focus when it was last looked at; nothing until the request was met. */
  let holder: FocusView | null | undefined;
  let movedAt = -KEY_RELEASE_MS;
  function isDone() {
    const isThere = done();
    if (isThere) holder = recordedFocus();
    return isThere;
  }
  function step() {
    if (isDone()) {
      timesDone += 1;
      return;
    }
    // A key may have taken focus to another control, which then keeps it. One that had kept its focus for a while
    // doesn't get it back.
    const before = holder;
    if (before !== undefined) holder = recordedFocus();
    if (holder !== before) movedAt = timers.now();
    const mayBeKey = timers.now() - movedAt < KEY_RELEASE_MS;
    if (!mayBeKey && timesDone < 2 && remoteKeyCount() === keys) requestFocus(target);
  }
  // Focus may be there already, and may come and go between two times.
  isDone();
  const stopFollowing = onRecordedFocus(isDone);
  const stops = [
    stopFollowing,
    ...scheduleMs.map((ms) => timers.after(ms, step)),
    timers.after(Math.max(...scheduleMs), stopFollowing),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Requests focus at once as well: a key pressed before the first timer ends the schedule. */
export function claimFocus(target: FocusTarget, done: () => boolean): Unsubscribe {
  requestFocus(target);
  return requestFocusUntil(target, done);
}

export const preferredFocus = (on = true): { hasTVPreferredFocus?: true } =>
  on && isTV() ? { hasTVPreferredFocus: true } : {};
