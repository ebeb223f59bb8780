import { steadyTimers } from "../../platform/timers";

/** A second press that comes so soon was meant for what the home has taken the place of: "Sign out", or a profile. */
const SECOND_PRESS_MS = 800;
let homeSince = Number.NEGATIVE_INFINITY;

/** The home takes the place of what the viewer has just pressed. */
export const homeFollowsPress = (): void => {
  homeSince = steadyTimers.now();
};

export const isSecondPress = (): boolean => steadyTimers.now() - homeSince < SECOND_PRESS_MS;
