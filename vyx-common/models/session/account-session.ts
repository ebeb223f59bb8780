import type { AppCache } from "../cache";
import { createListeners, type Timers, type Unsubscribe } from "../ports";
import type { ApiClient, Me, Profile } from "../service";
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
  withCached,
} from "./me-state";

/** "server", "viewer", or a caller's own reason. */
export type EndedBy = "server" | "viewer" | (string & {});

export interface AccountOperations {
  /** Asks the service for the account again; never fails. */
  refresh(options?: { endedBy?: EndedBy }): Promise<void>;
  /** Fails with the service's `ApiError` and then leaves the account as it was. */
  selectProfile(profileId: string, pin?: string): Promise<void>;
  signOut(reason?: EndedBy): Promise<void>;
}

/** What a screen knows of the account, and can do with it. */
export interface SessionState extends AccountOperations {
  me: Me | null;
  /** There is a cached account, or an outcome. */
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
  /** Called whenever the service has said who the viewer is. */
  onAnswer?: () => void;
  /** Finds the account at the start in place of the service's question. */
  signIn?: () => Promise<Me | null>;
}

export interface AccountSession {
  /** The same record until something changes. */
  state(): SessionState;
  subscribe(listener: () => void): Unsubscribe;
  /** Asks for the account until the service responds; returns a function that stops it. */
  start(): Unsubscribe;
  /** The service takes no request of this account any more. */
  sessionEnded(): void;
}

const accountOf = (outcome: MeOutcome): Me | null => (outcome.kind === "signed-in" ? outcome.me : null);

/** The signed-in account of the whole application: the last run's until the service has told. */
export function createAccountSession(options: AccountSessionOptions): AccountSession {
  const { api, cache, timers } = options;
  const listeners = createListeners();
  const preloaded = cache.peekStartupCache("me");
  let held: MeState & { endedBy: EndedBy | null } = { ...launchState(preloaded), endedBy: null };

  // Questions are numbered as they leave. A response counts unless the account was settled by something newer.
  let asked = 0;
  let settled = 0;
  let signedOut = 0;

  let running = false;
  /** The question that is repeated until it is answered. */
  let repeated = 0;
  let failures = 0;
  let cancelRetry: Unsubscribe = () => {};

  const operations: AccountOperations = { refresh, selectProfile, signOut };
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

  function accept(me: Me | null, endedBy: EndedBy, question: number) {
    settled = question;
    cancelRetry();
    options.onAnswer?.();
    void cache.writeCachedMe(me);
    hold(answeredState(me), me ? null : endedBy);
  }

  function nextQuestion(): number {
    asked += 1;
    return asked;
  }

  const askMe = (): Promise<MeOutcome> =>
    api.getMe().then(
      (me) => meOutcome({ me }),
      (error: unknown) => meOutcome({ error }),
    );

  async function askUntilAnswered() {
    if (!running) return;
    cancelRetry();
    const question = nextQuestion();
    repeated = question;
    const outcome = await askMe();
    if (!running || question !== repeated || question <= settled) return;
    if (outcome.kind !== "retry") {
      failures = 0;
      accept(accountOf(outcome), "server", question);
      return;
    }
    hold(restoreState(held, outcome));
    cancelRetry = timers.after(retryDelayMs(failures), () => {
      failures += 1;
      void askUntilAnswered();
    });
  }

  async function refresh({ endedBy = "server" }: { endedBy?: EndedBy } = {}) {
    const question = nextQuestion();
    const outcome = await askMe();
    if (question <= settled) return;
    if (outcome.kind === "retry") void askUntilAnswered();
    else accept(accountOf(outcome), endedBy, question);
  }

  async function selectProfile(profileId: string, pin?: string) {
    const question = nextQuestion();
    const me = await api.setActiveProfile(profileId, pin);
    if (question > signedOut) accept(meAfterSelect(me), "server", asked);
  }

  async function signOut(reason: EndedBy = "viewer") {
    api.logout().catch(() => {});
    signedOut = asked;
    accept(null, reason, asked);
  }

  function sessionEnded() {
    if (!held.me) return;
    accept(null, "server", asked);
    void refresh();
  }

  async function findAccount(signIn: () => Promise<Me | null>) {
    const me = await signIn().catch(() => null);
    if (running) accept(me, "server", asked);
  }

  return {
    state: () => shown,
    subscribe: listeners.add,
    sessionEnded,
    start() {
      running = true;
      if (!preloaded) void cache.readCachedMe().then((me) => running && hold(withCached(held, me)));
      void (options.signIn ? findAccount(options.signIn) : askUntilAnswered());
      return () => {
        running = false;
        cancelRetry();
      };
    },
  };
}
