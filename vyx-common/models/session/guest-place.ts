import { PRE_AUTH_ROUTES, SIGNED_IN_ONLY_ROUTES } from "../navigation";

export interface PlaceRoute {
  name: string;
  params?: object;
  state?: object;
}

/** A navigation state to go back to. */
export interface NavPlace {
  index: number;
  routes: readonly PlaceRoute[];
}

/** Where a guest was when sign-in began. */
export interface GuestPlace {
  save(state: { routes: readonly PlaceRoute[] } | undefined): void;
  clear(): Promise<void>;
  /** The place, once; Home after that or without one. */
  homeReset(): NavPlace;
}

export const homePlace = (): NavPlace => ({ index: 0, routes: [{ name: "Tabs" }] });

const isKept = ({ name }: PlaceRoute) => !PRE_AUTH_ROUTES.has(name) && !SIGNED_IN_ONLY_ROUTES.has(name);

export function createGuestPlace(pendingIntent: { clear(): Promise<unknown> }): GuestPlace {
  let place: NavPlace | undefined;
  return {
    save(state) {
      const routes = (state?.routes ?? []).filter(isKept);
      place = routes[0]?.name === "Tabs" ? { index: routes.length - 1, routes } : undefined;
    },
    async clear() {
      place = undefined;
      await pendingIntent.clear();
    },
    homeReset() {
      const { index, routes } = place ?? homePlace();
      place = undefined;
      return { index, routes: routes.map((route) => ({ ...route })) };
    },
  };
}
