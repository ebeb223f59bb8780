import { type AccountPreferences, applyPreferences, type PreferencesPatch } from "vyx-common/models/account";
import { type ApiClient, createResponseOrder } from "vyx-common/models/service";
import { createQueue } from "vyx-common/models/values";
import { LOADING, type LoadSlot, loaded, slotOf } from "./load-slot";

export interface PreferencesStore {
  /** The service's preferences with the viewer's changes over them. */
  slot(): LoadSlot<AccountPreferences>;
  read(signal?: AbortSignal): Promise<void>;
  /** Shows at once. When the service refuses, it rejects and rolls back only this change. */
  change(patch: PreferencesPatch): Promise<void>;
}

type PreferencesApi = Pick<ApiClient, "getPreferences" | "updatePreferences">;

/** Holds the account's preferences, and the viewer's changes that the service hasn't confirmed yet. */
export function createPreferencesStore(api: PreferencesApi, changed: () => void): PreferencesStore {
  let held: LoadSlot<AccountPreferences> = LOADING;
  const request = createResponseOrder();
  const inTurn = createQueue();
  const waiting = new Set<PreferencesPatch>();

  return {
    slot: () => (held.data ? loaded([...waiting].reduce(applyPreferences, held.data)) : held),
    async read(signal) {
      const isNewest = request();
      const slot = await slotOf(api.getPreferences(signal));
      if (!slot || !isNewest()) return;
      held = slot;
      changed();
    },
    async change(patch) {
      if (!held.data) return;
      waiting.add(patch);
      changed();
      try {
        await inTurn(async () => {
          const preferences = await api.updatePreferences(patch);
          // What was requested before may not know of the change yet, and counts as overtaken.
          request()();
          held = loaded(preferences);
        });
      } finally {
        waiting.delete(patch);
        changed();
      }
    },
  };
}
