import { createContext, type ReactNode, useEffect, useLayoutEffect, useSyncExternalStore } from "react";
import { type ConsentStore, type ConsentViewer, consentViewerOf } from "../models/consent";
import type { RemoteConfigValues } from "../models/remote-config";
import { usePorts } from "./ports-provider";
import { useOptionalSession } from "./session-provider";
import { useRequired } from "./use-required";

interface ConsentProviderProps {
  store: ConsentStore;
  /** Null while it isn't known who is watching; without it, the library's session decides. */
  viewer?: ConsentViewer | null;
  /** Whether the first screen can be used; without it, the start-up tracker decides. */
  usable?: boolean;
  children?: ReactNode;
}

const ConsentContext = createContext<ConsentStore | null>(null);

export function ConsentProvider({ store, viewer, usable, children }: ConsentProviderProps) {
  const { startup } = usePorts();
  const viewerOfSession = useViewerOfSession();
  const launchDone = useSyncExternalStore(startup.subscribe, startup.isLaunchDone);

  const current = viewer === undefined ? viewerOfSession : viewer;
  const unknown = current === null;
  const { signedIn, profileId = null, kids } = current ?? {};

  // Before a player starts, whose effects would run first.
  useLayoutEffect(() => {
    if (signedIn !== undefined) store.setViewer({ signedIn, profileId, kids: kids === true });
  }, [store, signedIn, profileId, kids]);

  const firstScreenUsable = usable ?? launchDone;
  useEffect(() => {
    if (firstScreenUsable && !unknown) store.firstScreenUsable();
  }, [store, firstScreenUsable, unknown]);

  return <ConsentContext value={store}>{children}</ConsentContext>;
}

function useViewerOfSession(): ConsentViewer | null | undefined {
  const session = useOptionalSession();
  if (!session) return undefined;
  return session.known ? consentViewerOf(session.me) : null;
}

/** The viewer's consent. The prompt is due only for values that switch it on. */
export function useConsent(values?: RemoteConfigValues) {
  const store = useRequired(ConsentContext, "useConsent outside ConsentProvider");
  const snapshot = useSyncExternalStore(store.subscribe, store.getSnapshot);
  return {
    ...snapshot,
    promptDue: values ? store.promptDue(values) : false,
    adConsent: store.adConsent(),
    save: store.save,
    dismissPrompt: store.dismissPrompt,
    refresh: store.refresh,
  };
}
