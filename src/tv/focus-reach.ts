import { FOCUS_RING, focusReach } from "./focus-look";
import { TV_BUTTON_BOARD } from "./tv-size";

/** Room below the lowest control of a screen for its ring and its growth. */
export const FOCUS_REACH = focusReach(TV_BUTTON_BOARD.height);

/** Room that a focused avatar takes on each side. */
export const avatarReach = (side: number): number =>
  focusReach(side) + FOCUS_RING.avatarOffset - FOCUS_RING.offset;
