import { localFirst } from "../../app/local-first/local-first";
import { timers } from "../../platform/timers";
import { createHeldStreams } from "./create-held-streams";

export const {
  setHeldOwner,
  holdStream,
  heldStream,
  dropHeld,
  clearHeld,
  startOrHeld,
  heldOrDown,
  notePosition,
  dropSession,
  isHeldSession,
} = createHeldStreams({ now: timers.now, progress: (itemId) => localFirst().progress(itemId) });
