import { createHandlerStack, type HandlerStack } from "./handler-stack";
import type { RemoteAction } from "./remote-action";

export interface RemoteNavigation {
  canGoBack(): boolean;
  goBack(): void;
}

/** "exit": Back was pressed where nothing is left to go back to. */
export type Dispatched = "handled" | "unhandled" | "exit";

export interface RemoteDispatcher extends Pick<HandlerStack<RemoteAction>, "add"> {
  dispatch(action: RemoteAction): Dispatched;
  setNavigation(navigation: RemoteNavigation | null): void;
}

export function createRemoteDispatcher(): RemoteDispatcher {
  const handlers = createHandlerStack<RemoteAction>();
  let navigation: RemoteNavigation | null = null;
  return {
    add: handlers.add,
    dispatch(action) {
      if (handlers.dispatch(action)) return "handled";
      if (action !== "back") return "unhandled";
      if (!navigation?.canGoBack()) return "exit";
      navigation.goBack();
      return "handled";
    },
    setNavigation(next) {
      navigation = next;
    },
  };
}
