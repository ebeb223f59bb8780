import { FOCUS_RING } from "./focus-look";
import { TV_BUTTON_BOARD } from "./tv-size";

const growth = (side: number) => Math.ceil((side * (FOCUS_RING.scale - 1)) / 2);

/** Room below the lowest control of a screen for its ring and its growth. */
export const FOCUS_REACH = FOCUS_RING.offset + FOCUS_RING.width + growth(TV_BUTTON_BOARD.height);

/** Room that a focused avatar takes on each side. */
export const avatarReach = (side: number): number =>
  FOCUS_RING.avatarOffset + FOCUS_RING.width + growth(side);
