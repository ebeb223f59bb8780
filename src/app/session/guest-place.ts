import type { NavigationProp, NavigationState, ParamListBase, PartialState } from "@react-navigation/native";
import { createGuestPlace, type NavPlace, type PlaceRoute } from "vyx-common/models/session";
import { consumeSignInEndsOnHome, pendingIntentPort } from "./pending-intents";
import { homeFollowsPress } from "./second-press";

const place = createGuestPlace(pendingIntentPort);

/** Keeps where a guest is, for after their sign-in; unless that ends on Home. */
export const saveGuestPlace = (state: { routes: readonly PlaceRoute[] } | undefined): void =>
  place.save(consumeSignInEndsOnHome() ? undefined : state);

/** Forgets the place and what the guest wanted. */
export const clearGuestPlace = (): void => void place.clear();

/** Where sign-in ends: the guest's place, once, or Home. */
export const homeReset = (): NavPlace => place.homeReset();

/** The end of signing in and of choosing a profile: nothing of their steps is left to go back to. */
export function endSignIn(navigation: Pick<NavigationProp<ParamListBase>, "isFocused" | "reset">): void {
  const place = homeReset() as PartialState<NavigationState>;
  // A viewer who has left the step meanwhile stays where they are.
  if (!navigation.isFocused()) return;
  homeFollowsPress();
  navigation.reset(place);
}
