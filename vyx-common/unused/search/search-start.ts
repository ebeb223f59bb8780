import type { Translate } from "../../i18n";
import type { AudienceScreen, ContentReads } from "../../models/content";
import { type ScreenRequest, searchBrowse } from "../../models/home";
import type { Timers } from "../../models/ports";
import type { LocalSearch } from "../../models/search/device/local-search";
import { type BrowseTile, browseTiles } from "../../models/search/rows/browse-tiles";
import {
  hasRecent,
  type RecentRow,
  type RecentSearches,
  recentRows,
} from "../../models/search/rows/recent-searches";
import type { SearchRow } from "../../models/search/rows/search-row";
import { trendingHeading, trendingRows } from "../../models/search/rows/trending-rows";
import type { TrendingList } from "../../models/search/search-records";
import { type ApiClient, isAbortError, type Me } from "../../models/service";

type Account = Pick<Me, "signedIn"> | null;

/** Data of the start page; null where there is none. */
export interface SearchStartData {
  recent: RecentSearches | null;
  trending: TrendingList | null;
  browse: AudienceScreen | null;
}

export interface SearchStart {
  signedIn: boolean;
  recent: readonly RecentRow[];
  trending?: { heading: string; rows: readonly SearchRow[] };
  browse: readonly BrowseTile[];
}

export function buildSearchStart(data: SearchStartData, me: Account, t: Translate): SearchStart {
  const { recent, trending, browse } = data;
  const signedIn = hasRecent(me);
  return {
    signedIn,
    recent: signedIn ? recentRows(recent, t) : [],
    ...(trending &&
      trending.items.length > 0 && {
        trending: { heading: trendingHeading(t), rows: trendingRows(trending, t) },
      }),
    browse: browseTiles(browse),
  };
}

async function orNull<T>(read: Promise<T>): Promise<T | null> {
  try {
    return await read;
  } catch (error) {
    if (isAbortError(error)) throw error;
    return null;
  }
}

type StartApi = Pick<ApiClient, "getRecentSearches" | "getTrending"> & Pick<ContentReads, "getScreen">;

async function loadTrending(api: StartApi, signal?: AbortSignal, local?: LocalSearch) {
  const held = local?.offline() ? local.trending() : undefined;
  if (held) return held;
  const served = await orNull(api.getTrending(signal));
  return served && served.items.length > 0 ? served : (local?.trending() ?? null);
}

/** Reads all parts of the start page at once. A part that fails is left out. */
export async function loadSearchStart(
  api: StartApi,
  me: Account,
  request: ScreenRequest | null,
  clock: Pick<Timers, "now">,
  signal?: AbortSignal,
  local?: LocalSearch,
): Promise<SearchStartData> {
  const readsRecent = hasRecent(me) && !local?.offline();
  const [recent, trending, browse] = await Promise.all([
    readsRecent ? orNull(api.getRecentSearches(signal)) : null,
    loadTrending(api, signal, local),
    request && orNull(searchBrowse.fetchScreen(api, request, clock, signal)),
  ]);
  return { recent, trending, browse: browse?.screen ?? null };
}
