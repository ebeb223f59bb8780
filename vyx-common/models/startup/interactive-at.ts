export const INTERACTIVE_BUDGET_MS = 1000;
/** Part of the budget that is reserved for leaving the launch screen. */
export const HANDOVER_MARGIN_MS = 400;

/**
 * When the launch screen hands over, in ms after its mount: once fonts and build-in are done, but never so late that
 * the budget, which runs from the start of the process, is missed. `fontsAfterMs` is infinite until fonts are done.
 */
export function interactiveAt(
  fontsAfterMs: number,
  schedule: { readonly buildInMs: number },
  launchMountAfterMs = 0,
): number {
  // A clock that was set back since the start makes the mount seem to come before it.
  const mountAfterMs = Math.max(0, launchMountAfterMs);
  const deadline = Math.max(0, INTERACTIVE_BUDGET_MS - HANDOVER_MARGIN_MS - mountAfterMs);
  return Math.min(Math.max(fontsAfterMs, schedule.buildInMs), deadline);
}
