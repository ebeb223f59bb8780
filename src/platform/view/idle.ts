import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../timers";

/** A held key may leave no pause at all. */
const LONGEST_WAIT_MS = 32;

/** Runs `work` once what the viewer waits for is on the screen, so that it delays no response to a key. */
export function whenIdle(work: () => void): Unsubscribe {
  if (typeof requestIdleCallback === "undefined") return timers.after(0, work);
  const request = requestIdleCallback(work, { timeout: LONGEST_WAIT_MS });
  return () => cancelIdleCallback(request);
}
