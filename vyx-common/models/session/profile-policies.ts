import { createListeners, type StoragePort, type Timers, type Unsubscribe } from "../ports";
import { type KidsPolicy, kidsPolicyRule } from "../profiles";
import { type ApiClient, isAbortError } from "../service";
import { map, readValue } from "../values";
import type { SessionState } from "./account-session";
import { retryDelayMs } from "./me-state";

export const PROFILE_POLICIES_KEY = "session.policies";

/** The rules that the active profile watches by. Only a kids profile has any. */
export interface PolicyState {
  profileId: string | null;
  /** The last that is known, also from an earlier run. */
  policy: KidsPolicy | null;
  /** A request is running. */
  loading: boolean;
  error?: unknown;
}

export interface ProfilePolicies {
  /** Reads what earlier runs kept. */
  restore(): Promise<void>;
  /** Loads a child's rules when they begin to watch, and forgets everybody's once the viewer is signed out. */
  follow(session: Pick<SessionState, "activeProfile" | "endedBy">): void;
  /** Rules that are held stay in force meanwhile. */
  reload(): void;
  /** The same record until something changes. */
  state(): PolicyState;
  subscribe(listener: () => void): Unsubscribe;
}

export interface ProfilePoliciesOptions {
  api: Pick<ApiClient, "getProfilePolicy">;
  storage: StoragePort;
  timers: Pick<Timers, "after">;
}

const NO_POLICY: PolicyState = { profileId: null, policy: null, loading: false };

/** Keeps the rules of the account's kids profiles on the device, so that they hold without the service too. */
export function createProfilePolicies({ api, storage, timers }: ProfilePoliciesOptions): ProfilePolicies {
  const changes = createListeners();
  let kept: ReadonlyMap<string, KidsPolicy> = new Map();
  let state = NO_POLICY;
  let request = new AbortController();
  let cancelRetry: Unsubscribe = () => {};

  function show(next: PolicyState) {
    state = next;
    changes.emit();
  }

  function keep(profileId: string, policy: KidsPolicy) {
    kept = new Map(kept).set(profileId, policy);
    // Should this fail, the next start begins with older rules.
    storage.set(PROFILE_POLICIES_KEY, JSON.stringify(Object.fromEntries(kept))).catch(() => {});
  }

  function forgetAll() {
    kept = new Map();
    storage.remove(PROFILE_POLICIES_KEY).catch(() => {});
  }

  function stop() {
    request.abort();
    cancelRetry();
  }

  async function ask(profileId: string, failures: number) {
    stop();
    request = new AbortController();
    const { signal } = request;
    try {
      const policy = await api.getProfilePolicy(profileId, signal);
      if (signal.aborted) return;
      keep(profileId, policy);
      show({ profileId, policy, loading: false });
    } catch (error) {
      if (signal.aborted || isAbortError(error)) return;
      show({ ...state, loading: false, error });
      cancelRetry = timers.after(retryDelayMs(failures), () => void ask(profileId, failures + 1));
    }
  }

  function load(profileId: string) {
    show({ profileId, policy: kept.get(profileId) ?? null, loading: true });
    void ask(profileId, 0);
  }

  return {
    async restore() {
      try {
        const stored: unknown = JSON.parse((await storage.get(PROFILE_POLICIES_KEY)) ?? "{}");
        kept = new Map(Object.entries(readValue(map(kidsPolicyRule), stored) ?? {}));
      } catch {
        // Nothing is kept then.
      }
    },
    follow({ activeProfile, endedBy }) {
      if (endedBy !== null) forgetAll();
      const profileId = activeProfile?.kind === "kids" ? activeProfile.id : null;
      if (profileId === state.profileId) return;
      stop();
      if (profileId) load(profileId);
      else show(NO_POLICY);
    },
    reload() {
      const { profileId, policy, loading } = state;
      if (!profileId || loading) return;
      if (policy) void ask(profileId, 0);
      else load(profileId);
    },
    state: () => state,
    subscribe: changes.add,
  };
}
