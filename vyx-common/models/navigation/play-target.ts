import type { NavTarget } from "./nav-target";

/** Plays a title or an episode from where the viewer got to, or from where they choose. */
export const playTarget = (titleId: string, chosenSec?: number): NavTarget => ({
  name: "Player",
  params: { titleId },
  ...(chosenSec !== undefined && { extra: { startSec: chosenSec } }),
});

/**
 * Goes on with what is due, by now this title or episode; by the time that the viewer presses, another device may have
 * finished it. 0 is left out: chosen, it would start over what was begun there.
 */
export const resumeTarget = (titleId: string, positionSec: number): NavTarget => ({
  name: "Player",
  params: { titleId },
  extra: { ...(positionSec > 0 && { startSec: positionSec }), isDue: true },
});
