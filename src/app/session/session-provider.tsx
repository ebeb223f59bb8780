/*
 * Holds the account session and gives its state out in two ways: to components through React
 * context, and to code outside React through `latest` and `followers`. The session is made during
 * the provider's first render, and until then readers get `NO_SESSION`. Its changes pass through
 * `emit`, which brings the outside readers up to date. Once mounted, the provider starts the
 * session and refreshes it at moments when the account may have changed elsewhere.
 */
import { createContext, type ReactNode, useContext, useEffect, useState, useSyncExternalStore } from "react";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import type { Me, Profile } from "vyx-common/models/service";
import { type AccountSession, createAccountSession, type SessionState } from "vyx-common/models/session";
import { apiClient, isSignedOut, setProfileMissingHandler, setSessionEndedHandler } from "../../api/client";
import { timers } from "../../platform/timers";
import { onMoment } from "../freshness";
import { markReady } from "../startup";
import { appCache } from "../startup-cache";
import { devAuthBypass, skipAuthEnabled } from "./dev-sign-in";

/**
 * Used before the provider has rendered, and by components outside it. `known` is false, so a
 * follower can tell these nulls from the real answer that nobody is signed in.
 */
const NO_SESSION: SessionState = {
  me: null,
  known: false,
  activeProfile: null,
  profiles: [],
  endedBy: null,
  refresh: async () => false,
  selectProfile: async () => {},
  signOut: async () => {},
  abandonSignIn() {},
};

/** The screens that show the account's profiles, which may have been changed elsewhere. */
const SHOWS_ACCOUNT: readonly string[] = ["Profiles", "Account"];

const SessionContext = createContext(NO_SESSION);
const followers = createListeners<[SessionState]>();
let latest = NO_SESSION;

/**
 * Stores before it tells, so that a follower which calls `sessionNow` while being told reads the
 * new state.
 */
function emit(state: SessionState) {
  latest = state;
  followers.emit(state);
}

export const sessionNow = (): SessionState => latest;

/** Calls `follower` with the session, now and at each change, before any screen renders it. */
export function followSession(follower: (session: SessionState) => void): Unsubscribe {
  follower(latest);
  return followers.add(follower);
}

function createAppSession(): AccountSession {
  const session = createAccountSession({
    api: apiClient,
    cache: appCache,
    timers,
    onAnswer: () => markReady("me"),
    isSignedOut: isSignedOut(),
    signIn: skipAuthEnabled() ? devAuthBypass : undefined,
  });
  // Followers that joined during start-up were given `NO_SESSION`. This hands them the first state
  // of the real session without waiting for a change.
  emit(session.state());
  session.subscribe(() => emit(session.state()));
  setSessionEndedHandler(session.sessionEnded);
  let isAsking = false;
  // Several requests may report the missing profile at about the same time: while the first one's
  // refresh runs, the others return at once. Without an active profile there is nothing to ask
  // about.
  setProfileMissingHandler(async () => {
    const { activeProfile, refresh } = session.state();
    if (!activeProfile || isAsking) return;
    isAsking = true;
    await refresh();
    isAsking = false;
  });
  return session;
}

export function SessionProvider({ children }: { children?: ReactNode }) {
  // The function itself is passed, not its result, so later renders keep this session and don't
  // set the handlers again.
  const [session] = useState(createAppSession);
  useEffect(() => session.start(), [session]);
  useEffect(
    () =>
      onMoment((moment, screen = "") => {
        // Read at the moment itself, not at render. With someone signed in, opening "Account"
        // refreshes and opening a screen outside `SHOWS_ACCOUNT` doesn't, while a moment of
        // another kind refreshes whatever the screen.
        const { me, refresh } = session.state();
        if (me && (moment !== "screen" || SHOWS_ACCOUNT.includes(screen))) void refresh();
      }),
    [session],
  );
  const state = useSyncExternalStore(session.subscribe, session.state);
  return <SessionContext value={state}>{children}</SessionContext>;
}

export const useSessionState = (): SessionState => useContext(SessionContext);
export const useSession = (): Me | null => useSessionState().me;
export const useActiveProfile = (): Profile | null => useSessionState().activeProfile;
