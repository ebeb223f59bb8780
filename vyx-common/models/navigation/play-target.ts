import type { NavTarget } from "./nav-target";

/** Plays a title or an episode from where the viewer got to, or from where they choose. */
export const playTarget = (titleId: string, chosenSec?: number): NavTarget => ({
  name: "Player",
  params: { titleId },
  ...(chosenSec !== undefined && { extra: { startSec: chosenSec } }),
});

/** Resumes at a position. 0 is left out: chosen, it would start over what another device has begun meanwhile. */
export const resumeTarget = (titleId: string, positionSec: number): NavTarget =>
  playTarget(titleId, positionSec > 0 ? positionSec : undefined);
