import { createPrerollCap, type PrerollCap } from "vyx-common/models/ads";
import { steadyTimers } from "../../platform/timers";

let cap: PrerollCap | undefined;

/** One for the whole run, so that it counts over all players. */
export function appPrerollCap(clock: { now(): number }): PrerollCap {
  cap ??= createPrerollCap(clock);
  return cap;
}

export function resetAppPrerollCap(): void {
  cap = undefined;
}

export const prerollCap = (): PrerollCap => appPrerollCap(steadyTimers);
