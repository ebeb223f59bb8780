import type { AppCache } from "../cache";
import { createListeners, type Timers, type Unsubscribe } from "../ports";
import { type ApiClient, type Me, noAnswer, type Profile } from "../service";
import { createQueue } from "../values";
import {
  activeProfileOf,
  answeredState,
  launchState,
  type MeOutcome,
  type MeState,
  meAfterSelect,
  meOutcome,
  restoreState,
  retryDelayMs,
  SIGNED_OUT,
  withCached,
  withKnownProfiles,
} from "./me-state";

/** "server", "viewer", or a caller's own reason. */
export type EndedBy = "server" | "viewer" | (string & {});

export interface RefreshOptions {
  /** Recorded when nobody is signed in any more. */
  endedBy?: EndedBy;
  /** For timers: requests nothing while a failed request is being repeated. */
  polled?: boolean;
}

export interface AccountOperations {
  /** Fetches the account again; never fails. Returns whether somebody is signed in, as far as is known then. */
  refresh(options?: RefreshOptions): Promise<boolean>;
  /**
   * Opens a profile; requests nothing for the one that is open. Fails with the service's `ApiError` and then leaves the
   * account as it was.
   */
  selectProfile(profileId: string, pin?: string): Promise<void>;
  signOut(reason?: EndedBy): Promise<void>;
  /** Ends a session that was opened for a viewer who left before their account was known. */
  abandonSignIn(): void;
}

/** The account's state and operations, for screens. */
export interface SessionState extends AccountOperations {
  me: Me | null;
  /** There is a cached account, an outcome, or no session on the device. */
  known: boolean;
  /** The active profile, only while it is among the account's. */
  activeProfile: Profile | null;
  profiles: readonly Profile[];
  /** Null while an account is signed in. */
  endedBy: EndedBy | null;
}

export interface AccountSessionOptions {
  api: Pick<ApiClient, "getMe" | "setActiveProfile" | "logout">;
  cache: Pick<AppCache, "peekStartupCache" | "readCachedMe" | "writeCachedMe">;
  timers: Pick<Timers, "after">;
  /** Called whenever the service has responded with who the viewer is. */
  onAnswer?: () => void;
  /** Finds the account at the start in place of a request. */
  signIn?: () => Promise<Me | null>;
  /** The device holds no session: nobody is signed in, whatever account is cached. */
  isSignedOut?: boolean;
}

export interface AccountSession {
  /** The same record until something changes. */
  state(): SessionState;
  subscribe(listener: () => void): Unsubscribe;
  /** Fetches the account, repeatedly until the service responds; returns a function that stops it. */
  start(): Unsubscribe;
  /** Called when the service refuses this account's requests. */
  sessionEnded(): void;
}

const accountOf = (outcome: MeOutcome): Me | null => (outcome.kind === "signed-in" ? outcome.me : null);

/** The signed-in account of the whole application: the last run's until the service has responded. */
export function createAccountSession(options: AccountSessionOptions): AccountSession {
  const { api, cache, timers } = options;
  const listeners = createListeners();
  const startsSignedOut = options.isSignedOut === true && !options.signIn;
  let held: MeState & { endedBy: EndedBy | null } = {
    ...(startsSignedOut ? SIGNED_OUT : launchState(cache.peekStartupCache("me"))),
    endedBy: null,
  };

  // Requests are numbered. A response counts unless something newer has settled the account.
  let lastRequest = 0;
  let settled = 0;
  let signedOut = 0;
  /** Who has ended the session, should it prove to be over before this request has settled the account. */
  let expectedEnd: { by: EndedBy; request: number } = { by: "server", request: 0 };
  /** One selection at a time: a slow response must not put an earlier choice in place of the last one. */
  const enqueueSelection = createQueue();
  /** The request that tells whether the service took a selection whose response was lost. */
  let confirmation = 0;

  let running = false;
  /** The request that is repeated until the service responds. */
  let repeated = 0;
  /** Since the service last told who the viewer is. */
  let failures = 0;
  let cancelRetry: Unsubscribe = () => {};

  const operations: AccountOperations = { refresh, selectProfile, signOut, abandonSignIn };
  let shown = sessionState();

  function sessionState(): SessionState {
    const { me, known, endedBy } = held;
    return {
      me,
      known,
      endedBy,
      activeProfile: activeProfileOf(me),
      profiles: me?.profiles ?? [],
      ...operations,
    };
  }

  function hold(next: MeState, endedBy = held.endedBy) {
    if (next === held) return;
    held = { ...next, endedBy };
    shown = sessionState();
    listeners.emit();
  }

  function accept(answer: Me | null, endedBy: EndedBy, request: number, known = held.me) {
    const me = answer && withKnownProfiles(answer, known);
    settled = request;
    failures = 0;
    cancelRetry();
    options.onAnswer?.();
    void cache.writeCachedMe(me);
    hold(answeredState(me), me ? null : endedBy);
  }

  const endedByNow = (): EndedBy => (expectedEnd.request > settled ? expectedEnd.by : "server");

  function nextRequest(): number {
    lastRequest += 1;
    return lastRequest;
  }

  const fetchMe = (): Promise<MeOutcome> =>
    api.getMe().then(
      (me) => meOutcome({ me }),
      (error: unknown) => meOutcome({ error }),
    );

  async function fetchUntilAnswered() {
    if (!running) return;
    cancelRetry();
    const request = nextRequest();
    repeated = request;
    const outcome = await fetchMe();
    if (!running || request !== repeated || request <= settled) return;
    if (outcome.kind !== "retry") {
      accept(accountOf(outcome), endedByNow(), request);
      return;
    }
    hold(restoreState(held, outcome));
    cancelRetry = timers.after(retryDelayMs(failures), () => void fetchUntilAnswered());
    failures += 1;
  }

  async function refresh({ endedBy, polled = false }: RefreshOptions = {}) {
    if (polled && failures > 0) return held.me !== null;
    const request = nextRequest();
    if (endedBy) expectedEnd = { by: endedBy, request };
    const outcome = await fetchMe();
    if (request > settled) {
      if (outcome.kind === "retry") void fetchUntilAnswered();
      else accept(accountOf(outcome), endedByNow(), request);
    }
    return held.me !== null;
  }

  function selectProfile(profileId: string, pin?: string): Promise<void> {
    const request = nextRequest();
    return enqueueSelection(async () => {
      if (request <= signedOut) return;
      const isOpen = settled >= confirmation && shown.activeProfile?.id === profileId;
      if (isOpen && pin === undefined) return;
      const me = await api.setActiveProfile(profileId, pin).catch((error: unknown) => {
        if (noAnswer(error)) {
          void refresh();
          confirmation = lastRequest;
        }
        throw error;
      });
      if (request <= signedOut) return;
      const activeProfile = shown.profiles.find(({ id }) => id === profileId) ?? null;
      accept(meAfterSelect(me), "server", lastRequest, held.me && { ...held.me, activeProfile });
    });
  }

  async function signOut(reason: EndedBy = "viewer") {
    api.logout().catch(() => {});
    signedOut = lastRequest;
    accept(null, reason, lastRequest);
  }

  function abandonSignIn() {
    if (!held.me) void signOut();
  }

  function sessionEnded() {
    if (!held.me) return;
    const endedBy = endedByNow();
    accept(null, endedBy, lastRequest);
    void refresh({ endedBy });
  }

  async function findAccount(signIn: () => Promise<Me | null>) {
    const me = await signIn().catch(() => null);
    if (running) accept(me, "server", lastRequest);
  }

  return {
    state: () => shown,
    subscribe: listeners.add,
    sessionEnded,
    start() {
      running = true;
      if (!held.known) void cache.readCachedMe().then((me) => running && hold(withCached(held, me)));
      void (options.signIn ? findAccount(options.signIn) : fetchUntilAnswered());
      return () => {
        running = false;
        cancelRetry();
      };
    },
  };
}
