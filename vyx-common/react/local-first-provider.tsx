import { createContext, type ReactNode, useEffect } from "react";
import type { LocalFirstStore } from "../models/local-first";
import { useRequired } from "./use-required";

const LocalFirstContext = createContext<LocalFirstStore | null>(null);

interface LocalFirstProviderProps {
  store: LocalFirstStore;
  /** Whose marks the store keeps, null for a guest. Left out, the owner is set elsewhere. */
  profileId?: string | null;
  children?: ReactNode;
}

export function LocalFirstProvider({ store, profileId, children }: LocalFirstProviderProps) {
  useEffect(() => {
    if (profileId !== undefined) void store.setOwner(profileId);
  }, [store, profileId]);
  return <LocalFirstContext value={store}>{children}</LocalFirstContext>;
}

export const useLocalFirst = () => useRequired(LocalFirstContext, "useLocalFirst needs a LocalFirstProvider");
