import { isDeviceCursor, type LocalSearch } from "./device/local-search";
import { type SearchApi, searchService } from "./run-search";
import type { SearchFilters } from "./search-filters";
import { normaliseQuery } from "./search-query";
import type { SearchGroup, SearchResults } from "./search-records";
import { serviceOrDevice } from "./search-source";

function appendGroup(groups: readonly SearchGroup[], added: SearchGroup): readonly SearchGroup[] {
  const same = groups.find(({ kind }) => kind === added.kind);
  if (!same) return [...groups, added];
  const held = new Set(same.items.map(({ id }) => id));
  const items = [...same.items, ...added.items.filter(({ id }) => !held.has(id))];
  return groups.map((group) => (group === same ? { ...group, total: added.total, items } : group));
}

/** The results on show with one more page. */
export const appendPage = (previous: SearchResults, page: SearchResults): SearchResults => ({
  ...page,
  groups: page.groups.reduce(appendGroup, previous.groups),
});

/** Everything on one page. */
const NO_LIMIT = Number.MAX_SAFE_INTEGER;

/** The service's first pages with all that the device finds beyond them. */
export function completedOnDevice(
  text: string,
  filters: SearchFilters,
  results: SearchResults,
  local: LocalSearch | undefined,
): SearchResults | undefined {
  const whole = local?.results(normaliseQuery(text), filters, undefined, NO_LIMIT);
  if (!whole) return undefined;
  const groups = appendPage(results, whole).groups.map((group) => ({ ...group, total: group.items.length }));
  const { nextCursor: _served, ...shown } = results;
  const known = new Set(shown.facets.genre.map(({ value }) => value));
  const genre = [...shown.facets.genre, ...whole.facets.genre.filter(({ value }) => !known.has(value))];
  return {
    ...shown,
    groups,
    total: groups.reduce((sum, { total }) => sum + total, 0),
    facets: { ...shown.facets, genre },
  };
}

/** Adds the next page, from the same source as the results, or from the device when the service fails. */
export async function loadMore(
  api: Pick<SearchApi, "search">,
  text: string,
  filters: SearchFilters,
  results: SearchResults,
  signal?: AbortSignal,
  local?: LocalSearch,
): Promise<SearchResults> {
  const { nextCursor } = results;
  if (nextCursor === undefined) return results;
  if (isDeviceCursor(nextCursor)) {
    await local?.ready?.();
    const page = local?.results(normaliseQuery(text), filters, nextCursor);
    return page ? appendPage(results, page) : results;
  }
  return serviceOrDevice(
    {
      served: async () => appendPage(results, await searchService(api, text, filters, nextCursor, signal)),
      async found() {
        await local?.ready?.();
        return signal?.aborted ? undefined : completedOnDevice(text, filters, results, local);
      },
      isPoor: ({ total }) => total < results.total,
    },
    signal,
    local,
  );
}
