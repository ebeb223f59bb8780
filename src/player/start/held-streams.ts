import { createHeldStreams } from "./create-held-streams";

export const {
  setHeldOwner,
  holdStream,
  heldStream,
  dropHeld,
  clearHeld,
  startOrHeld,
  heldOrDown,
  dropSession,
  isHeldSession,
} = createHeldStreams();
