import { localFirst } from "../../app/local-first/local-first";
import { timers } from "../../platform/timers";
import { createHeldAnswers } from "./create-held-answers";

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
} = createHeldAnswers({ now: timers.now, progress: (itemId) => localFirst().progress(itemId) });
