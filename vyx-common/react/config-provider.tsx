import {
  createContext,
  type ReactNode,
  useCallback,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
} from "react";
import { brandProfile } from "../brand";
import {
  type AppConfigDocument,
  defaultConfig,
  type FeatureToggles,
  normaliseConfig,
  togglesFrom,
} from "../models/app-config";
import { isAbortError } from "../models/service";
import { useApi } from "./api-provider";
import { usePorts } from "./ports-provider";
import { useRequired } from "./use-required";

export const CONFIG_POLL_MS = 30_000;

export interface ConfigState {
  config: AppConfigDocument;
  /** A configuration was there from the start, or the service has responded or failed. */
  loaded: boolean;
  /** The service has responded in this run. */
  answered: boolean;
  /** Requests the configuration now. */
  refresh(): void;
  toggles: FeatureToggles;
}

interface ConfigProviderProps {
  initial?: AppConfigDocument;
  /** Defaults for fields that the document lacks. */
  defaults?: AppConfigDocument;
  pollMs?: number;
  children?: ReactNode;
}

const ConfigContext = createContext<ConfigState | null>(null);

export function ConfigProvider({
  initial,
  defaults,
  pollMs = CONFIG_POLL_MS,
  children,
}: ConfigProviderProps) {
  const client = useApi();
  const { cache, clock, lifecycle, startup } = usePorts();
  const [brandDefaults] = useState(() => defaults ?? defaultConfig(brandProfile().defaultToggles));
  const fallback = defaults ?? brandDefaults;

  const [preloaded] = useState(() => (initial ? undefined : cache.peekStartupCache("config")));
  const [config, setConfig] = useState(() => initial ?? normaliseConfig(preloaded, fallback));
  const [loaded, setLoaded] = useState(initial !== undefined || preloaded !== undefined);

  const load = useRef(() => {});
  const refresh = useCallback(() => load.current(), []);
  const [answered, setAnswered] = useState(false);
  /** True before the next render, too: the stored configuration may arrive in between. */
  const hasAnswer = useRef(false);

  const takeAnswer = useEffectEvent((response: unknown) => {
    hasAnswer.current = true;
    setAnswered(true);
    startup.markReady("config");
    const next = normaliseConfig(response, fallback);
    setConfig((held) => (sameDocument(held, next) ? held : next));
    setLoaded(true);
    void cache.writeCachedConfig(next);
  });

  const takeStored = useEffectEvent((stored: object) => {
    if (hasAnswer.current) return;
    setConfig(normaliseConfig(stored, fallback));
    setLoaded(true);
  });

  useEffect(() => {
    let request: AbortController | undefined;

    async function ask() {
      request?.abort();
      const own = new AbortController();
      request = own;
      try {
        const response = await client.getConfig(own.signal);
        if (!own.signal.aborted) takeAnswer(response);
      } catch (error) {
        if (!own.signal.aborted && !isAbortError(error)) setLoaded(true);
      } finally {
        if (request === own) request = undefined;
      }
    }

    load.current = () => void ask();
    void ask();
    // A slow service gets its time: asking again would cut its response off, time after time.
    const stopPolling = clock.every(pollMs, () => {
      if (!request) void ask();
    });
    const unsubscribe = lifecycle.subscribe((state) => {
      if (state === "active") void ask();
    });
    return () => {
      load.current = () => {};
      stopPolling();
      unsubscribe();
      request?.abort();
    };
  }, [client, clock, lifecycle, pollMs]);

  const readsStored = !initial && !preloaded;
  useEffect(() => {
    if (!readsStored) return;
    let mounted = true;
    void cache.readCachedConfig().then((stored) => {
      if (mounted && stored) takeStored(stored);
    });
    return () => {
      mounted = false;
    };
  }, [readsStored, cache]);

  const toggles = useMemo(() => togglesFrom(config), [config]);
  const state = useMemo(
    () => ({ config, loaded, answered, refresh, toggles }),
    [config, loaded, answered, refresh, toggles],
  );
  return <ConfigContext value={state}>{children}</ConfigContext>;
}

/** A response that says nothing new keeps the record in use, so that a poll redraws no screen. */
const sameDocument = (a: AppConfigDocument, b: AppConfigDocument) => JSON.stringify(a) === JSON.stringify(b);

const useConfigState = () => useRequired(ConfigContext, "useConfig outside ConfigProvider");

export const useConfig = () => useConfigState().config;
export const useConfigLoaded = () => useConfigState().loaded;
export const useConfigAnswered = () => useConfigState().answered;
export const useConfigRefresh = () => useConfigState().refresh;
export const useToggles = () => useConfigState().toggles;
export const useSwitch = (name: string): boolean => useConfig().switches[name] ?? false;
export const useContentVersion = () => useConfig().contentVersion;
