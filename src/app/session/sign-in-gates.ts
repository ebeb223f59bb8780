import {
  type NavigationProp,
  type ParamListBase,
  useFocusEffect,
  useNavigation,
} from "@react-navigation/native";
import { useCallback, useEffect, useRef } from "react";
import type { NavTarget, RouteName } from "vyx-common/models/navigation";
import type { Me, Profile } from "vyx-common/models/service";
import { accountReady, authRequiredAction, signInNeeded } from "vyx-common/models/session";
import { useLatest } from "vyx-common/react";
import {
  clearPendingIntent,
  consumePendingIntent,
  savePendingIntent,
  saveSignInEndsOnHome,
} from "./pending-intents";
import { useSession, useSessionState } from "./session-provider";

export type Navigate = (name: RouteName, params?: object) => void;

/** The navigation methods that the gates use; only stacks have `replace`. */
export type GateNavigation = NavigationProp<ParamListBase> & { replace?: Navigate };

export const useGateNavigation = () => useNavigation<GateNavigation>();

/** Opens a step in place of the screen on show, where that can be. */
export function replaceBy(step: RouteName, navigation: GateNavigation): void {
  if (navigation.replace) navigation.replace(step);
  else (navigation.navigate as Navigate)(step);
}

/** True when the viewer may go on; otherwise what they wanted is held and sign-in opens. */
export function requireAuth(feature: string, me: Me | null, navigate: Navigate, targetId?: string): boolean {
  if (!signInNeeded(feature, me)) return true;
  savePendingIntent(feature, targetId);
  navigate("SignIn");
  return false;
}

/** Opens sign-in for the account itself; Home follows it. False when nobody needs to sign in. */
export function openSignInFromNav(me: Me | null, navigate: Navigate): boolean {
  if (!signInNeeded("account", me)) return false;
  saveSignInEndsOnHome();
  navigate("SignIn");
  return true;
}

export function useRequireSignIn() {
  const me = useSession();
  const { navigate } = useGateNavigation();
  return (feature: string, run: () => void, targetId?: string): void => {
    if (requireAuth(feature, me, navigate, targetId)) run();
  };
}

export function useOpenSignInFromNav() {
  const me = useSession();
  const { navigate } = useGateNavigation();
  return (): boolean => openSignInFromNav(me, navigate);
}

export function useAccountReady(): boolean {
  const { me, activeProfile, profiles } = useSessionState();
  return accountReady(me, activeProfile, profiles);
}

/**
 * Runs once the account is ready and the screen is on top. Signing in and choosing a profile end by resetting the
 * navigation, which would take away whatever had been opened before.
 */
function useReadyOnTop(run: () => void): void {
  const ready = useAccountReady();
  const latest = useLatest(run);
  useFocusEffect(
    useCallback(() => {
      if (ready) latest.current();
    }, [ready]),
  );
}

/** Runs what a viewer wanted before they signed in, once their account is ready. */
export function usePendingAuthIntent(feature: string, run: () => void, targetId?: string): void {
  const ready = useAccountReady();
  const waits = useRef(false);
  useEffect(() => {
    if (!ready) waits.current = true;
  }, [ready]);
  useReadyOnTop(() => {
    if (waits.current && consumePendingIntent(feature, targetId)) run();
    waits.current = false;
  });
}

/** Callback for when the service requires an account. Always the same function. */
export function useOnAuthRequired(): () => void {
  const { me, signOut } = useSessionState();
  const navigation = useGateNavigation();
  const react = () => {
    clearPendingIntent();
    if (authRequiredAction(me) === "signOut") void signOut("server");
    else replaceBy("SignIn", navigation);
  };
  const latest = useLatest(react);
  return useRef(() => latest.current()).current;
}

export const avatarTarget = (activeProfile: Profile | null): NavTarget =>
  activeProfile?.kind === "kids" ? { name: "Profiles" } : { name: "Tabs", params: { screen: "Account" } };

export function pressAvatar(
  me: Me | null,
  activeProfile: Profile | null,
  navigate: Navigate,
): "SignIn" | "Profiles" | "Account" {
  if (!requireAuth("account", me, navigate)) return "SignIn";
  const { name, params } = avatarTarget(activeProfile);
  navigate(name, params);
  return name === "Profiles" ? "Profiles" : "Account";
}
