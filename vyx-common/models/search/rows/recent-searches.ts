import type { Translate } from "../../../i18n";
import type { ApiClient, ItemList, Me, RecentSearch } from "../../service";
import { normaliseQuery } from "../search-query";

export type RecentSearches = ItemList<RecentSearch>;

const sameQuery = (one: string, other: string) =>
  normaliseQuery(one).toLowerCase() === normaliseQuery(other).toLowerCase();

export const withoutRecent = (items: readonly RecentSearch[], query: string): RecentSearch[] =>
  items.filter((item) => !sameQuery(item.query, query));

/** The service remembers searches for accounts only. */
export const hasRecent = (me: Pick<Me, "signedIn"> | null): boolean => me?.signedIn === true;

export interface RecentRow {
  query: string;
  label: string;
  removeLabel: string;
}

export const recentRows = (recent: RecentSearches | null | undefined, t: Translate): RecentRow[] =>
  (recent?.items ?? []).map(({ query }) => ({
    query,
    label: query,
    removeLabel: t("search.removeRecent", { t: query }),
  }));

/** Clears one search, or all of them without a query. */
export async function forgetRecent<Recent extends RecentSearches | null>(
  api: Pick<ApiClient, "clearRecentSearches">,
  me: Pick<Me, "signedIn"> | null,
  recent: Recent,
  query?: string,
): Promise<Recent | RecentSearches> {
  if (!hasRecent(me)) return recent;
  await api.clearRecentSearches(query);
  return recent && { ...recent, items: query === undefined ? [] : withoutRecent(recent.items, query) };
}
