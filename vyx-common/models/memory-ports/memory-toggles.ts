import type { TogglesPort } from "../ports";
import { asToggle, resolveGuestMode } from "../remote-config";

export const createMemoryToggles = (values: Readonly<Record<string, unknown>> = {}): TogglesPort => ({
  guestModeEnabled: () => resolveGuestMode(values.guestModeEnabled),
  isEnabled: (key) => asToggle(values[key]) ?? false,
});
