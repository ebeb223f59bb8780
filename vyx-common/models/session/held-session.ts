import type { SecureStore } from "../ports";
import { endsSession, type SessionChange } from "./session-change";

export const SESSION_REFRESH_KEY = "session.refresh";
export const SESSION_PROFILE_KEY = "session.profile";
const SESSION_ID_KEY = "session.id";

const DEFAULT_LIFETIME_SEC = 60;

interface AccessToken {
  token: string;
  /** When it expires, in ms. */
  until: number;
}

/** What persists in secure storage, which the tabs of a browser share. */
interface Stored {
  /** The same in every tab that uses the session. */
  id?: string;
  refreshToken?: string;
  /** The profile that requests leave for. */
  activeProfile?: string;
}

export interface Held extends Stored {
  /** Differs between two sessions, and from the time without one in between. */
  epoch: number;
  accessToken?: AccessToken;
  pending?: string;
}

export interface HeldSession {
  current(): Held;
  /** Reads once what an earlier run stored. */
  load(): Promise<void>;
  /** The device was read and holds nothing. */
  isSignedOut(): boolean;
  /**
   * In force at once; resolves once it is stored. `signIn`: the change came with a sign-in, so its tokens begin a
   * session even while another is held.
   */
  apply(change: SessionChange, signIn: boolean): Promise<void>;
  setActiveProfile(profileId: string | null): void;
  /**
   * Ends a session whose refresh token the service has refused, unless another tab has stored a newer one. Returns
   * whether there is one to renew it with.
   */
  refuse(refreshToken: string): Promise<boolean>;
  /** The session held now, with the refresh token that a tab has stored last. */
  newest(): Promise<Held>;
  /** Resolves once everything is stored. */
  saved(): Promise<void>;
  /** Ends the session at once; resolves once it is deleted from storage. */
  end(): Promise<void>;
}

export const holdsTokens = ({ accessToken, refreshToken }: Held): boolean =>
  accessToken !== undefined || refreshToken !== undefined;

export const isText = (value: unknown): value is string => typeof value === "string" && value !== "";

const lifetimeMs = (seconds: unknown) =>
  (typeof seconds === "number" && seconds > 0 ? seconds : DEFAULT_LIFETIME_SEC) * 1000;

/** Session state as last sent by the service. */
export function createHeldSession(options: {
  secureStore: SecureStore;
  now: () => number;
  keepsProfile?: boolean;
  onEnded?: () => void;
}): HeldSession {
  const { secureStore, now } = options;
  let held: Held = { epoch: 0 };
  let loading: Promise<void> | undefined;
  let isRead = false;
  let isUnreadable = false;
  let writes = Promise.resolve();

  // One after the other: a token written late must not survive the removal that followed it.
  function store(key: string, value: string | undefined) {
    writes = writes
      .then(() => (value === undefined ? secureStore.remove(key) : secureStore.set(key, value)))
      .catch(() => {});
  }

  async function readStored(): Promise<Stored> {
    const stored: Stored = {};
    try {
      stored.refreshToken = (await secureStore.get(SESSION_REFRESH_KEY)) || undefined;
      stored.activeProfile = (await secureStore.get(SESSION_PROFILE_KEY)) || undefined;
      stored.id = (await secureStore.get(SESSION_ID_KEY)) || undefined;
    } catch {
      // What was read before the failure counts.
      isUnreadable = true;
    }
    return stored;
  }

  async function loadStored() {
    const { epoch } = held;
    const stored = await readStored();
    if (held.epoch === epoch) held = { ...held, ...stored };
    isRead = true;
  }

  function load() {
    loading ??= loadStored();
    return loading;
  }

  function end() {
    // What was stored belongs to the session that ends here, also when nobody has read it yet.
    void load();
    const wasHeld = holdsTokens(held);
    // Without a session there is nothing to end: a sign-in that is under way still counts.
    held = { epoch: held.epoch + (wasHeld || !isRead ? 1 : 0) };
    for (const key of [SESSION_REFRESH_KEY, SESSION_PROFILE_KEY, SESSION_ID_KEY]) store(key, undefined);
    if (wasHeld) options.onEnded?.();
    return writes;
  }

  function setActiveProfile(profileId: string | null) {
    const activeProfile = profileId ?? undefined;
    if (activeProfile === held.activeProfile) return;
    held = { ...held, activeProfile };
    store(SESSION_PROFILE_KEY, activeProfile);
  }

  return {
    current: () => held,
    load,
    setActiveProfile,

    isSignedOut: () => isRead && !isUnreadable && !holdsTokens(held),

    apply(change, signIn) {
      if (endsSession(change)) return end();
      const next = { ...held };
      const bringsTokens = isText(change.accessToken) || isText(change.refreshToken);
      const begins = bringsTokens && (signIn || !holdsTokens(held));
      if (begins) {
        next.epoch += 1;
        next.id = String(now());
      }

      if (isText(change.accessToken)) {
        next.accessToken = { token: change.accessToken, until: now() + lifetimeMs(change.expiresIn) };
      }
      if (isText(change.refreshToken) && change.refreshToken !== held.refreshToken) {
        next.refreshToken = change.refreshToken;
        store(SESSION_REFRESH_KEY, change.refreshToken);
        store(SESSION_ID_KEY, next.id);
      }
      if (change.pending !== undefined) next.pending = change.pending ?? undefined;
      held = next;
      const takesProfile = begins || !options.keepsProfile;
      if (takesProfile && change.activeProfile !== undefined) setActiveProfile(change.activeProfile);
      return writes;
    },

    async refuse(refreshToken) {
      const { epoch } = held;
      const stored = await readStored();
      if (held.epoch !== epoch) return false;
      if (held.refreshToken !== refreshToken) return true;
      if (!stored.refreshToken || stored.refreshToken === refreshToken) {
        void end();
        return false;
      }
      if (stored.id === held.id) {
        held = { ...held, refreshToken: stored.refreshToken };
        return true;
      }
      // Another viewer has signed in there.
      held = { ...stored, epoch: epoch + 1 };
      options.onEnded?.();
      return false;
    },

    async newest() {
      const session = held;
      const reading = writes.then(readStored);
      // Later writes wait: the caller may end the session at once.
      writes = reading.then(() => {});
      const { id, refreshToken = session.refreshToken } = await reading;
      return id === session.id ? { ...session, refreshToken } : session;
    },

    saved: () => writes,
    end,
  };
}
