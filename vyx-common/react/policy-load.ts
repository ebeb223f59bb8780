/** The last load of a profile's policy. */
export interface PolicyLoad<Policy> {
  forId: string;
  /** The reload count when it was requested. */
  tick: number;
  policy: Policy | null;
  error?: unknown;
}

export const policyRead = <Policy>(forId: string, tick: number, policy: Policy): PolicyLoad<Policy> => ({
  forId,
  tick,
  policy,
});

/** Keeps what an earlier load of the same profile gave. */
export const policyFailed = <Policy>(
  forId: string,
  tick: number,
  error: unknown,
  previous: PolicyLoad<Policy> | null,
): PolicyLoad<Policy> => ({
  forId,
  tick,
  policy: previous?.forId === forId ? previous.policy : null,
  error,
});

/** The policy for screens: never another profile's. */
export function policyState<Policy>(
  load: PolicyLoad<Policy> | null,
  profileId: string | null | undefined,
  tick: number,
): { policy: Policy | null; loading: boolean; error?: unknown } {
  if (!profileId) return { policy: null, loading: false };
  if (load?.forId !== profileId) return { policy: null, loading: true };
  return { policy: load.policy, loading: load.tick !== tick, error: load.error };
}
