import { type AccountPreferences, applyPreferences, type PreferencesPatch } from "vyx-common/models/account";
import type { ApiClient } from "vyx-common/models/service";
import { LOADING, type LoadSlot, loaded, slotOf } from "./load-slot";

export interface PreferencesStore {
  /** The service's preferences with the viewer's changes over them. */
  slot(): LoadSlot<AccountPreferences>;
  read(signal?: AbortSignal): Promise<void>;
  /** Shows at once. Rejects when the service refuses, with only this change taken back. */
  change(patch: PreferencesPatch): Promise<void>;
}

type PreferencesApi = Pick<ApiClient, "getPreferences" | "updatePreferences">;

/** Requests are numbered as they leave: a response never replaces that of a later one. */
export function createPreferencesStore(api: PreferencesApi, changed: () => void): PreferencesStore {
  let held: LoadSlot<AccountPreferences> = LOADING;
  let lastSent = 0;
  let lastTaken = 0;
  const waiting = new Map<number, PreferencesPatch>();

  function take(number: number, slot: LoadSlot<AccountPreferences>) {
    lastTaken = number;
    held = slot;
  }

  return {
    slot: () => (held.data ? loaded([...waiting.values()].reduce(applyPreferences, held.data)) : held),
    async read(signal) {
      lastSent += 1;
      const number = lastSent;
      const slot = await slotOf(api.getPreferences(signal));
      if (!slot || number < lastTaken) return;
      take(number, slot);
      changed();
    },
    async change(patch) {
      if (!held.data) return;
      lastSent += 1;
      const number = lastSent;
      waiting.set(number, patch);
      changed();
      try {
        const preferences = await api.updatePreferences(patch);
        if (number > lastTaken) take(number, loaded(preferences));
      } finally {
        waiting.delete(number);
        changed();
      }
    },
  };
}
