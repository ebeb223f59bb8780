import { createContext, type ReactNode, useContext, useEffect, useMemo, useSyncExternalStore } from "react";
import { createAccountSession, type SessionState } from "../models/session";
import { useApi } from "./api-provider";
import { usePorts } from "./ports-provider";
import { useRequired } from "./use-required";

export interface LibrarySession extends SessionState {
  signedIn: boolean;
  /** Watching without an account, where that is open. */
  guest: boolean;
}

const SessionContext = createContext<LibrarySession | null>(null);

export function SessionProvider({ children }: { children?: ReactNode }) {
  const api = useApi();
  const { cache, clock, startup, toggles, pendingIntent } = usePorts();

  const account = useMemo(
    () => createAccountSession({ api, cache, timers: clock, onAnswer: () => startup.markReady("me") }),
    [api, cache, clock, startup],
  );
  useEffect(() => account.start(), [account]);
  const state = useSyncExternalStore(account.subscribe, account.state);

  const signedIn = state.me?.signedIn === true;
  const guest = state.known && !signedIn && toggles.guestModeEnabled();
  const session = useMemo<LibrarySession>(
    () => ({
      ...state,
      signedIn,
      guest,
      async signOut(reason) {
        await pendingIntent.clear().catch(() => {});
        await state.signOut(reason);
      },
    }),
    [state, signedIn, guest, pendingIntent],
  );
  return <SessionContext value={session}>{children}</SessionContext>;
}

export const useSession = () => useRequired(SessionContext, "useSession outside SessionProvider");
export const useOptionalSession = () => useContext(SessionContext);
export const useActiveProfile = () => useSession().activeProfile;
