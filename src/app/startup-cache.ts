/*
 * Creates the start-up cache on the platform's storage and offers its methods as plain functions,
 * so that all importers share one instance.
 */
import { createAppCache } from "vyx-common/models/cache";
import { createStorage } from "../platform/storage/storage";
import { timers } from "../platform/timers";

/** The one start-up cache of the process. */
export const appCache = createAppCache(createStorage(), timers);

/**
 * Taken off their object, so these methods can't rely on `this`.
 */
export const {
  readCachedConfig,
  writeCachedConfig,
  readCachedHomeScreen,
  writeCachedHomeScreen,
  readCachedHomeScreenAt,
  readCachedMatches,
  writeCachedMatches,
  readCachedMe,
  writeCachedMe,
  preloadStartupCache,
  peekStartupCache,
  resetStartupCache,
} = appCache;
