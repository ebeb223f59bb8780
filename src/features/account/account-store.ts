import {
  type AccountPreferences,
  type PreferencesPatch,
  type SignedInDevice,
  withoutDevice,
} from "vyx-common/models/account";
import type { PersonalRow } from "vyx-common/models/content";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { type ApiClient, noAnswer, type Profile, type Reminder } from "vyx-common/models/service";
import type { SessionState } from "vyx-common/models/session";
import { createQueue } from "vyx-common/models/values";
import { beforeRestart } from "../../app/unsaved";
import { LOADING, type LoadSlot, loaded, slotOf } from "./load-slot";
import { createPreferencesStore } from "./preferences-store";

/** How much of My list the page shows. */
export const LIST_LIMIT = 10;

/** Playback settings that a viewer can change. */
export type ProfilePatch = Partial<Pick<Profile, "autoplayNext" | "autoplayPreviews" | "subtitleSize">>;

/** The action that runs, by what it acts on. */
export type BusyKey = `${"profile" | "device" | "reminder"}-${string}`;

interface Slots {
  myList: LoadSlot<PersonalRow>;
  devices: LoadSlot<readonly SignedInDevice[]>;
  reminders: LoadSlot<readonly Reminder[]>;
}

export interface AccountState extends Slots {
  preferences: LoadSlot<AccountPreferences>;
  /** Error of the last action; null when it succeeded. */
  problem: unknown;
  busy: BusyKey | null;
  /** Changes of the profile that its record doesn't show yet. */
  draft: ProfilePatch;
}

export interface AccountSources {
  api: Pick<
    ApiClient,
    | "getPersonalRow"
    | "getPreferences"
    | "updatePreferences"
    | "listDevices"
    | "removeDevice"
    | "listReminders"
    | "removeReminder"
    | "updateProfile"
  >;
  refresh: SessionState["refresh"];
}

/** What to load besides My list. */
export interface AccountScope {
  account: boolean;
  reminders: boolean;
}

export interface AccountStore {
  state(): AccountState;
  subscribe(listener: () => void): Unsubscribe;
  load(scope: AccountScope, signal?: AbortSignal): void;
  changePreferences(patch: PreferencesPatch): Promise<void>;
  changeProfile(profileId: string, patch: ProfilePatch): Promise<void>;
  /** Called when the profile has been reloaded: the draft keeps only changes that are still being sent. */
  profileRead(): void;
  signOutDevice(device: SignedInDevice): Promise<void>;
  dropReminder(reminder: Reminder): Promise<void>;
  /** Runs an action that the page shows as busy, unless it is running already. */
  act(busy: BusyKey, action: () => Promise<unknown>): Promise<void>;
}

/** State of one profile's account page. */
export function createAccountStore({ api, refresh }: AccountSources): AccountStore {
  const changes = createListeners();
  const preferences = createPreferencesStore(api, () => set({ preferences: preferences.slot() }));
  let state: AccountState = {
    myList: LOADING,
    preferences: LOADING,
    devices: LOADING,
    reminders: LOADING,
    problem: null,
    busy: null,
    draft: {},
  };
  const inTurn = createQueue();
  const sending = new Set<ProfilePatch>();
  const running = new Set<BusyKey>();
  /** How often something was removed: a list requested before the last removal would bring it back. */
  const removals = { myList: 0, devices: 0, reminders: 0 };

  function set(change: Partial<AccountState>) {
    state = { ...state, ...change };
    changes.emit();
  }

  async function read<Name extends keyof Slots>(
    name: Name,
    response: Promise<NonNullable<Slots[Name]["data"]>>,
  ) {
    const before = removals[name];
    const slot = await slotOf(response);
    if (slot && before === removals[name]) set({ [name]: slot });
  }

  const itemsOf = <Item>(response: Promise<{ items: readonly Item[] }>) =>
    response.then(({ items }) => items);

  async function act(busy: BusyKey, action: () => Promise<unknown>) {
    if (running.has(busy)) return;
    running.add(busy);
    set({ problem: null, busy });
    try {
      await beforeRestart(action());
    } catch (problem) {
      set({ problem });
    } finally {
      running.delete(busy);
      set({ busy: null });
    }
  }

  return {
    state: () => state,
    subscribe: changes.add,
    act,
    load({ account, reminders }, signal) {
      void read("myList", api.getPersonalRow("my-list", signal, { limit: LIST_LIMIT }));
      if (!account) return;
      void preferences.read(signal);
      void read("devices", itemsOf(api.listDevices(signal)));
      if (reminders) void read("reminders", itemsOf(api.listReminders(signal)));
    },
    async changePreferences(patch) {
      set({ problem: null });
      await beforeRestart(preferences.change(patch)).catch((problem: unknown) => set({ problem }));
    },
    async changeProfile(profileId, patch) {
      sending.add(patch);
      set({ problem: null, draft: { ...state.draft, ...patch } });
      try {
        await beforeRestart(
          inTurn(async () => {
            await api.updateProfile(profileId, patch);
            await refresh();
          }),
        );
      } catch (problem) {
        set({ problem, draft: {} });
      } finally {
        sending.delete(patch);
      }
    },
    profileRead: () => set({ draft: Object.assign({}, ...sending) }),
    signOutDevice: (device) =>
      act(`device-${device.id}`, async () => {
        await api.removeDevice(device.id).catch((error: unknown) => {
          if (noAnswer(error)) void refresh({ endedBy: "viewer" });
          throw error;
        });
        removals.devices += 1;
        set({ devices: loaded(withoutDevice(state.devices.data ?? [], device.id)) });
        // It may have been this device.
        await refresh({ endedBy: "viewer" });
      }),
    dropReminder: (reminder) =>
      act(`reminder-${reminder.id}`, async () => {
        await api.removeReminder(reminder.id);
        removals.reminders += 1;
        const left = (state.reminders.data ?? []).filter(({ id }) => id !== reminder.id);
        set({ reminders: loaded(left) });
      }),
  };
}
