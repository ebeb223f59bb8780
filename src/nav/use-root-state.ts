import { useCallback, useSyncExternalStore } from "react";

export interface RootState {
  routes: readonly { name: string }[];
  /** All that the navigator offers. */
  routeNames?: readonly string[];
}

/** What is needed of the navigation container to follow the root stack. */
export interface RootNavigation {
  isReady(): boolean;
  getRootState(): RootState | undefined;
  addListener(event: "state", listener: () => void): () => void;
}

/** What `read` says of the root stack; false while there is none. */
export function useRootState(
  navigation: RootNavigation | undefined,
  read: (state: RootState) => boolean,
): boolean {
  const subscribe = useCallback(
    (listener: () => void) => navigation?.addListener("state", listener) ?? (() => {}),
    [navigation],
  );
  return useSyncExternalStore(subscribe, () => {
    const state = navigation?.isReady() ? navigation.getRootState() : undefined;
    return state !== undefined && read(state);
  });
}
