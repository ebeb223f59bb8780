import { ApiError, type Me, type Profile } from "../service";

export interface MeState {
  me: Me | null;
  /** There is a cached account, an outcome, or no session on the device. */
  known: boolean;
  /** The service has responded in this run. */
  answered: boolean;
}

export type MeOutcome = { kind: "signed-in"; me: Me } | { kind: "signed-out" } | { kind: "retry" };

export const UNKNOWN_SESSION: MeState = { me: null, known: false, answered: false };
/** Nobody is signed in, as far as the device knows. */
export const SIGNED_OUT: MeState = { me: null, known: true, answered: false };

const FIRST_RETRY_MS = 2000;
const LONGEST_RETRY_MS = 30_000;

export function meOutcome(result: { me: Me } | { error: unknown }): MeOutcome {
  if ("me" in result) {
    const me = meAfterSelect(result.me);
    return me ? { kind: "signed-in", me } : { kind: "signed-out" };
  }
  return { kind: result.error instanceof ApiError && result.error.status === 401 ? "signed-out" : "retry" };
}

export const retryDelayMs = (failures: number): number =>
  Math.min(LONGEST_RETRY_MS, FIRST_RETRY_MS * 2 ** Math.max(0, failures));

/** The active profile, only while it is among the account's. */
export function activeProfileOf(me: Me | null | undefined): Profile | null {
  const active = me?.activeProfile;
  return active && me.profiles.some(({ id }) => id === active.id) ? active : null;
}

export const answeredState = (me: Me | null): MeState => ({ me, known: true, answered: true });

export const launchState = (cached: Me | null | undefined): MeState =>
  cached ? { me: cached, known: true, answered: false } : UNKNOWN_SESSION;

/** Without a response a known state stays, and an unknown viewer counts as signed out for now. */
export function restoreState(state: MeState, outcome: MeOutcome): MeState {
  if (outcome.kind !== "retry") return answeredState(outcome.kind === "signed-in" ? outcome.me : null);
  return state.known ? state : SIGNED_OUT;
}

export const withCached = (state: MeState, cached: Me | null | undefined): MeState =>
  cached && !state.answered ? launchState(cached) : state;

/** The account of a response, while it is signed in. */
export const meAfterSelect = (me: Me): Me | null => (me.signedIn ? me : null);

/**
 * An account that has had a profile keeps one: a response without any says nothing of those that are known. Taken at its
 * word, it would have the viewer make a first one.
 */
export const withKnownProfiles = (me: Me, known: Me | null): Me =>
  known && me.profiles.length === 0
    ? { ...me, profiles: known.profiles, activeProfile: me.activeProfile ?? known.activeProfile }
    : me;
