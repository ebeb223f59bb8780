import { createGuestPlace, type Place, type PlaceRoute } from "vyx-common/models/session";
import { consumeSignInEndsOnHome, pendingIntentPort } from "./pending-intents";

const place = createGuestPlace(pendingIntentPort);

/** Keeps where a guest is, for after their sign-in; unless that ends on Home. */
export const saveGuestPlace = (state: { routes: readonly PlaceRoute[] } | undefined): void =>
  place.save(consumeSignInEndsOnHome() ? undefined : state);

/** Forgets the place and what the guest wanted. */
export const clearGuestPlace = (): void => void place.clear();

/** Where sign-in ends: the guest's place, once, or Home. */
export const homeReset = (): Place => place.homeReset();
