import type { AppConfigDocument } from "../app-config";
import { type AudienceScreen, audienceScreenRule } from "../content";
import type { StoragePort, Timers } from "../ports";
import { type MatchList, type Me, matchListRule, meRule } from "../service";
import { anything, map, plain, type Rule, readValue } from "../values";

export const CACHE_KEYS = {
  config: "app.config",
  homeScreen: "app.home",
  homeScreenAt: "app.home.at",
  matches: "app.matches",
  me: "app.me",
} as const;

/** Its reader looks at each field by itself. */
const document = plain<object>((value) => typeof value === "object" && value !== null, "expected an object");

/** Responses stored by an earlier run. The configuration isn't validated yet. */
export interface StartupSnapshot {
  config?: object;
  me?: Me;
  homeScreen?: AudienceScreen;
}

/** The last responses of the service, so that a start need not wait for new ones. Nothing in it ever fails. */
export interface AppCache {
  readCachedConfig(): Promise<object | undefined>;
  writeCachedConfig(config: AppConfigDocument): Promise<void>;
  readCachedHomeScreen(): Promise<AudienceScreen | undefined>;
  writeCachedHomeScreen(screen: AudienceScreen, owner?: string | null): Promise<void>;
  /** When the home screen was last stored, unless that was for another owner. */
  readCachedHomeScreenAt(owner?: string | null): Promise<number | undefined>;
  readCachedMatches(): Promise<MatchList | undefined>;
  writeCachedMatches(matches: MatchList): Promise<void>;
  readCachedMe(): Promise<Me | undefined>;
  writeCachedMe(me: Me | null | undefined): Promise<void>;
  /** Loads what the first render starts from. */
  preloadStartupCache(): Promise<void>;
  /** The preloaded value, until that entry is written. */
  peekStartupCache<Entry extends keyof StartupSnapshot>(entry: Entry): StartupSnapshot[Entry];
  resetStartupCache(): void;
}

export function createAppCache(storage: StoragePort, clock: Pick<Timers, "now">): AppCache {
  let snapshot: StartupSnapshot = {};

  /** An earlier version may have kept what this one can't use. */
  async function read<Value>(key: string, rule: Rule<Value>): Promise<Value | undefined> {
    try {
      return readValue(rule, JSON.parse((await storage.get(key)) || "null"));
    } catch {
      return undefined;
    }
  }

  async function write(key: string, value: object): Promise<void> {
    try {
      await storage.set(key, JSON.stringify(value));
    } catch {
      // The next start then begins with older data or none.
    }
  }

  const readCachedConfig = () => read(CACHE_KEYS.config, document);
  const readCachedHomeScreen = () => read(CACHE_KEYS.homeScreen, audienceScreenRule);
  const readCachedMe = () => read(CACHE_KEYS.me, meRule);

  return {
    readCachedConfig,
    writeCachedConfig(config) {
      delete snapshot.config;
      return write(CACHE_KEYS.config, config);
    },
    readCachedHomeScreen,
    async writeCachedHomeScreen(screen, owner) {
      delete snapshot.homeScreen;
      await write(CACHE_KEYS.homeScreenAt, { at: clock.now(), ...(owner && { for: owner }) });
      await write(CACHE_KEYS.homeScreen, { ...screen, ...(owner && { cachedFor: owner }) });
    },
    async readCachedHomeScreenAt(owner) {
      const stored = await read(CACHE_KEYS.homeScreenAt, map(anything));
      if (typeof stored?.at !== "number") return undefined;
      return !owner || !stored.for || stored.for === owner ? stored.at : undefined;
    },
    readCachedMatches: () => read(CACHE_KEYS.matches, matchListRule),
    writeCachedMatches: (matches) => write(CACHE_KEYS.matches, matches),
    readCachedMe,
    async writeCachedMe(me) {
      delete snapshot.me;
      if (me) return write(CACHE_KEYS.me, me);
      await storage.remove(CACHE_KEYS.me).catch(() => {});
    },
    async preloadStartupCache() {
      const [config, me, homeScreen] = await Promise.all([
        readCachedConfig(),
        readCachedMe(),
        readCachedHomeScreen(),
      ]);
      snapshot = { config, me, homeScreen };
    },
    peekStartupCache: (entry) => snapshot[entry],
    resetStartupCache() {
      snapshot = {};
    },
  };
}
