import type { NavTarget } from "./nav-target";

/** Plays a title or an episode: where the viewer got to in it, unless they have chosen a place. */
export const playTarget = (titleId: string, chosenSec?: number): NavTarget => ({
  name: "Player",
  params: { titleId },
  ...(chosenSec !== undefined && { extra: { startSec: chosenSec } }),
});

/** Goes on with what is due at a position. At 0 it names none, as that would start over what was begun meanwhile. */
export const resumeTarget = (titleId: string, positionSec: number): NavTarget =>
  playTarget(titleId, positionSec > 0 ? positionSec : undefined);
