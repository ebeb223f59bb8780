import type { TogglesPort } from "../../models/ports";

export const guestModeEnabled = (toggles: Pick<TogglesPort, "guestModeEnabled">): boolean =>
  toggles.guestModeEnabled();
