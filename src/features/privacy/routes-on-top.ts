import { useCallback, useSyncExternalStore } from "react";
import { STACK_ROUTES } from "vyx-common/models/navigation";

interface RootState {
  routes: readonly { name: string }[];
}

/** What the prompt needs of the navigation container. */
export interface RootNavigation {
  isReady(): boolean;
  getRootState(): RootState | undefined;
  addListener(event: "state", listener: () => void): () => void;
}

const MODAL_ROUTES: ReadonlySet<string> = new Set(
  STACK_ROUTES.filter(({ presentation }) => presentation).map(({ name }) => name),
);

export const modalOnTop = (state: RootState | undefined): boolean =>
  state?.routes.slice(1).some(({ name }) => MODAL_ROUTES.has(name)) ?? false;

export const routeOnTop = (state: RootState | undefined): boolean => (state?.routes.length ?? 0) > 1;

function useRootState(navigation: RootNavigation, read: (state: RootState | undefined) => boolean): boolean {
  const subscribe = useCallback(
    (listener: () => void) => navigation.addListener("state", listener),
    [navigation],
  );
  return useSyncExternalStore(subscribe, () => navigation.isReady() && read(navigation.getRootState()));
}

export const useModalOnTop = (navigation: RootNavigation) => useRootState(navigation, modalOnTop);
export const useRouteOnTop = (navigation: RootNavigation) => useRootState(navigation, routeOnTop);
