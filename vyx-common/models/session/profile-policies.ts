import { createListeners, type StoragePort, type Timers, type Unsubscribe } from "../ports";
import { type KidsPolicy, kidsPolicyRule, kidsStop } from "../profiles";
import { type ApiClient, isAbortError } from "../service";
import { map, readValue } from "../values";
import type { SessionState } from "./account-session";
import { retryDelayMs } from "./me-state";
import { createWatchTime } from "./watch-time";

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
  /** Loads a child's rules when they begin to watch. */
  follow(session: Pick<SessionState, "activeProfile">): void;
  /** For profiles that the device no longer has. */
  forget(profileIds: readonly string[]): void;
  /** Rules that are held stay in force meanwhile. */
  reload(): void;
  /** Why the child who watches may not watch now; null while they may, and for everybody else. */
  stopNow(): ReturnType<typeof kidsStop>;
  /** Somebody has watched for so long on this device. Only a child's time counts. */
  watched(profileId: string | null, sec: number): void;
  /** The same record until something changes. */
  state(): PolicyState;
  subscribe(listener: () => void): Unsubscribe;
}

export interface ProfilePoliciesOptions {
  api: Pick<ApiClient, "getProfilePolicy">;
  storage: StoragePort;
  /** By the service's clock. */
  timers: Pick<Timers, "after" | "now">;
}

/** For a profile of a newer kind, as long as the service has told none of its rules that can be used. */
const STRICTEST: KidsPolicy = {
  maxMaturityRank: 0,
  bedtime: null,
  dailyLimitMin: null,
  blockedTitleIds: [],
  watchedTodaySec: 0,
};

/** Earlier versions kept the strictest rules, and for children too. */
const isTold = (policy: KidsPolicy): boolean => JSON.stringify(policy) !== JSON.stringify(STRICTEST);

const NO_POLICY: PolicyState = { profileId: null, policy: null, loading: false };

/** Keeps the rules of the account's kids profiles on the device, so that they hold without the service too. */
export function createProfilePolicies({ api, storage, timers }: ProfilePoliciesOptions): ProfilePolicies {
  const changes = createListeners();
  const watchTime = createWatchTime(storage, timers);
  let kept: ReadonlyMap<string, KidsPolicy> = new Map();
  let state = NO_POLICY;
  let isOfNewerKind = false;
  let request = new AbortController();
  let cancelRetry: Unsubscribe = () => {};

  function show(next: PolicyState) {
    state = next;
    changes.emit();
  }

  function policyOf(profileId: string): KidsPolicy | null {
    const policy = kept.get(profileId) ?? (isOfNewerKind ? STRICTEST : undefined);
    return policy ? { ...policy, watchedTodaySec: watchTime.today(profileId) } : null;
  }

  function keep(policies: ReadonlyMap<string, KidsPolicy>) {
    kept = policies;
    // Should this fail, the next start begins with older rules.
    storage.set(PROFILE_POLICIES_KEY, JSON.stringify(Object.fromEntries(kept))).catch(() => {});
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
      watchTime.said(profileId, policy.watchedTodaySec);
      keep(new Map(kept).set(profileId, policy));
      show({ profileId, policy: policyOf(profileId), loading: false });
    } catch (error) {
      if (signal.aborted || isAbortError(error)) return;
      show({ ...state, policy: policyOf(profileId), loading: false, error });
      cancelRetry = timers.after(retryDelayMs(failures), () => void ask(profileId, failures + 1));
    }
  }

  function load(profileId: string) {
    show({ profileId, policy: policyOf(profileId), loading: true });
    void ask(profileId, 0);
  }

  return {
    async restore() {
      await watchTime.restore();
      try {
        const stored: unknown = JSON.parse((await storage.get(PROFILE_POLICIES_KEY)) ?? "{}");
        const policies = Object.entries(readValue(map(kidsPolicyRule), stored) ?? {});
        kept = new Map(policies.filter(([, policy]) => isTold(policy)));
      } catch {
        // Nothing is kept then.
      }
    },
    follow({ activeProfile }) {
      const profileId = activeProfile?.kind === "kids" ? activeProfile.id : null;
      const wasOfNewerKind = isOfNewerKind;
      isOfNewerKind = activeProfile?.isOfNewerKind === true;
      if (profileId === state.profileId && isOfNewerKind === wasOfNewerKind) return;
      stop();
      if (profileId) load(profileId);
      else show(NO_POLICY);
    },
    forget(profileIds) {
      watchTime.forget(profileIds);
      keep(new Map([...kept].filter(([id]) => !profileIds.includes(id))));
    },
    reload() {
      const { profileId, policy, loading } = state;
      if (!profileId || loading) return;
      if (policy) void ask(profileId, 0);
      else load(profileId);
    },
    stopNow() {
      const policy = state.profileId && policyOf(state.profileId);
      return policy ? kidsStop(policy, timers.now()) : null;
    },
    watched(profileId, sec) {
      if (profileId && kept.has(profileId)) watchTime.add(profileId, sec);
    },
    state: () => state,
    subscribe: changes.add,
  };
}
