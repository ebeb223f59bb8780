/*
 * Answers whether a toggle is on. Guest mode has its own rule, boolean entries of the remote
 * configuration use the value in force or else their default, and other keys look in the toggles
 * last passed through `fromConfig`, being off until then.
 */
import type { AppConfigDocument, FeatureToggles } from "vyx-common/models/app-config";
import type { TogglesPort } from "vyx-common/models/ports";
import { GUEST_MODE_ENABLED, READ_ENTRIES } from "vyx-common/models/remote-config";
import { guestModeEnabled } from "./guest-mode";
import { remoteValue } from "./remote-config";

export interface TogglesAdapter extends TogglesPort {
  /** Holds the toggles of the configuration in use. */
  fromConfig(
    config: AppConfigDocument,
    togglesFrom: (config: AppConfigDocument) => FeatureToggles,
  ): FeatureToggles;
}

/** There is one kind of toggles, whatever the environment names. */
export function createTogglesAdapter(_kind: string): TogglesAdapter {
  let latest: Readonly<Record<string, unknown>> = {};

  return {
    guestModeEnabled,
    isEnabled(key) {
      if (key === GUEST_MODE_ENABLED.key) return guestModeEnabled();
      const entry = READ_ENTRIES.find((each) => each.key === key && each.type === "boolean");
      // Only the boolean true counts as on; a text "true" or a missing key is off.
      return (entry ? (remoteValue(entry) ?? entry.default) : latest[key]) === true;
    },
    fromConfig(config, togglesFrom) {
      const toggles = togglesFrom(config);
      // Copied, so later changes to the returned object don't reach `isEnabled`.
      latest = { ...toggles };
      return toggles;
    },
  };
}
