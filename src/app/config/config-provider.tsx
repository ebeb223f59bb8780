import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from "react";
import { brand } from "vyx-common/brand/pandovira";
import {
  type AppConfigDocument,
  defaultConfig,
  type FeatureToggles,
  normaliseConfig,
  togglesFrom,
} from "vyx-common/models/app-config";
import * as library from "vyx-common/react";
import { toggles } from "../../adapters";
import { heldConfig } from "../content/held-content";
import { currentLocale } from "../locale";
import { peekStartupCache } from "../startup-cache";
import type { TogglesAdapter } from "./toggles-adapter";

export { useConfig, useConfigLoaded, useConfigRefresh, useContentVersion, useSwitch } from "vyx-common/react";

export const DEFAULT_CONFIG = defaultConfig(brand.defaultToggles);
export const POLL_MS = 30_000;

const TogglesContext = createContext<FeatureToggles>(togglesFrom(DEFAULT_CONFIG));

interface ConfigProviderProps {
  initial?: AppConfigDocument;
  pollMs?: number;
  children?: ReactNode;
}

/** Starts from the newest configuration at hand, so that the first frame needn't wait for the service. */
export function ConfigProvider({ initial, pollMs = POLL_MS, children }: ConfigProviderProps) {
  const [seed] = useState(() => initial ?? received ?? heldSeed());
  return (
    <library.ConfigProvider initial={seed} defaults={DEFAULT_CONFIG} pollMs={pollMs}>
      <ResolvedToggles>{children}</ResolvedToggles>
    </library.ConfigProvider>
  );
}

/** What the service has sent in this run: Android may make the activity, and with it the screens, anew. */
let received: AppConfigDocument | undefined;

function heldSeed(): AppConfigDocument | undefined {
  const held = heldConfig({ lang: currentLocale(), stored: peekStartupCache("config") });
  return held && normaliseConfig(held, DEFAULT_CONFIG);
}

function ResolvedToggles({ children }: { children?: ReactNode }) {
  const config = library.useConfig();
  const answered = library.useConfigAnswered();
  useEffect(() => {
    if (answered) received = config;
  }, [answered, config]);
  const [adapter] = useState(togglesAdapter);
  const resolved = useMemo(
    () => (adapter ? adapter.fromConfig(config, togglesFrom) : togglesFrom(config)),
    [adapter, config],
  );
  return <TogglesContext value={resolved}>{children}</TogglesContext>;
}

function togglesAdapter(): TogglesAdapter | undefined {
  try {
    return toggles();
  } catch {
    // Without adapters the configuration decides alone.
    return undefined;
  }
}

export const useToggles = (): FeatureToggles => useContext(TogglesContext);
