import { FOCUS_RING, RING_REACH } from "./focus-look";
import { TV_BUTTON_BOARD } from "./tv-size";

/** How far a focused element of this size reaches beyond its box, grown and with its ring. */
export const focusReach = (size: number): number =>
  Math.ceil((size * (FOCUS_RING.scale - 1)) / 2) + RING_REACH;

/** How far a focused card of this height reaches below its box: it grows downwards only. */
export const reachBelow = (height: number): number => Math.ceil(height * (FOCUS_RING.scale - 1)) + RING_REACH;

/** Room below the lowest control of a screen for its ring and its growth. */
export const FOCUS_REACH = focusReach(TV_BUTTON_BOARD.height);

/** Room that a focused avatar takes on each side. */
export const avatarReach = (side: number): number =>
  focusReach(side) + FOCUS_RING.avatarOffset - FOCUS_RING.offset;
