import { type RouteName, STACK_ROUTES } from "vyx-common/models/navigation";
import { type RootNavigation, type RootState, useRootState } from "../../nav/use-root-state";

const MODAL_ROUTES: ReadonlySet<string> = new Set(
  STACK_ROUTES.filter(({ presentation }) => presentation).map(({ name }) => name),
);

/** They play at once, also where a link has opened them as the first screen. */
const PLAYING_ROUTES: ReadonlySet<string> = new Set<RouteName>(["Player", "LivePlayer", "Watch"]);

const isOnTop = ({ name }: { name: string }, index: number) => index > 0 || PLAYING_ROUTES.has(name);

export const routeOnTop = (state: RootState | undefined): boolean => state?.routes.some(isOnTop) ?? false;

export const modalOnTop = (state: RootState | undefined): boolean =>
  state?.routes.filter(isOnTop).some(({ name }) => MODAL_ROUTES.has(name)) ?? false;

export const useModalOnTop = (navigation: RootNavigation) => useRootState(navigation, modalOnTop);
export const useRouteOnTop = (navigation: RootNavigation) => useRootState(navigation, routeOnTop);
