import { SIGNED_IN_ONLY_ROUTES } from "../navigation";
import type { Me, Profile } from "../service";

export const PERSONAL_FEATURES: readonly string[] = ["myList", "like", "favourites", "account"];

/** A feature, a route to open, or something to play. */
export type SignInAction = string | { open: string } | { play: { needsEntitlement: boolean } };

export function signInNeeded(action: SignInAction, me: Me | null | undefined): boolean {
  if (me?.signedIn === true) return false;
  if (typeof action === "string") return action === "reminder" || PERSONAL_FEATURES.includes(action);
  return "open" in action ? SIGNED_IN_ONLY_ROUTES.has(action.open) : action.play.needsEntitlement;
}

export const requiresSignIn = signInNeeded;

/** Signed in, with a profile chosen. */
export const accountReady = (
  me: Me | null | undefined,
  activeProfile: Profile | null | undefined,
  profiles: readonly Profile[],
): boolean => me?.signedIn === true && !!activeProfile && profiles.some(({ id }) => id === activeProfile.id);

/** What to do when the service requires an account: one that is held isn't valid any more. */
export const authRequiredAction = (me: Me | null | undefined): "signOut" | "signIn" =>
  me?.signedIn === true ? "signOut" : "signIn";
