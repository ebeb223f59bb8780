import type { ApiClient, SearchParams } from "../service";
import type { LocalSearch } from "./device/local-search";
import { NO_FILTERS, type SearchFilters } from "./search-filters";
import { normaliseQuery, type QueryMode, queryMode } from "./search-query";
import type { SearchResults, SearchSuggestions } from "./search-records";
import { isCancel, serviceOrDevice } from "./search-source";

export type SearchState =
  | { status: "idle" }
  | { status: "ready"; mode: "suggest"; suggestions: SearchSuggestions }
  | { status: "ready"; mode: "results"; results: SearchResults }
  /** Neither the service nor the device could search. */
  | { status: "error" };

export type SearchApi = Pick<ApiClient, "search" | "searchSuggest">;

export const searchParams = (text: string, { type, lang }: SearchFilters, cursor?: string): SearchParams => ({
  q: normaliseQuery(text),
  ...(type !== "all" && { type }),
  ...(lang !== "any" && { lang }),
  ...(cursor !== undefined && { cursor }),
});

/** One page of the service's results. It was asked for this query, whatever the response says. */
export async function searchService(
  api: Pick<SearchApi, "search">,
  text: string,
  filters: SearchFilters,
  cursor?: string,
  signal?: AbortSignal,
): Promise<SearchResults> {
  const results = await api.search(searchParams(text, filters, cursor), signal);
  return { ...results, query: normaliseQuery(text) };
}

const ofSuggestions = (suggestions: SearchSuggestions): SearchState => ({
  status: "ready",
  mode: "suggest",
  suggestions,
});

const ofResults = (results: SearchResults): SearchState => ({ status: "ready", mode: "results", results });

/** The service may know newer titles. */
const isEmpty = (state: SearchState): boolean =>
  state.status === "ready" &&
  (state.mode === "suggest" ? state.suggestions.items : state.results.groups).length === 0;

/** Searches for what is in the field: by the service, or on the device while the service can't. */
export async function runSearch(
  api: SearchApi,
  text: string,
  filters: SearchFilters = NO_FILTERS,
  signal?: AbortSignal,
  local?: LocalSearch,
  mode: QueryMode = queryMode(text),
): Promise<SearchState> {
  if (mode === "start") return { status: "idle" };
  const query = normaliseQuery(text);

  async function searchDevice(): Promise<SearchState | undefined> {
    await local?.ready?.();
    if (signal?.aborted) return undefined;
    if (mode === "suggest") {
      const suggestions = local?.suggest(query);
      return suggestions && ofSuggestions(suggestions);
    }
    const results = local?.results(query, filters);
    return results && ofResults(results);
  }

  const served = async () =>
    mode === "suggest"
      ? ofSuggestions(await api.searchSuggest(query, signal))
      : ofResults(await searchService(api, text, filters, undefined, signal));

  try {
    return await serviceOrDevice({ served, found: searchDevice, isPoor: isEmpty }, signal, local);
  } catch (error) {
    if (isCancel(error, signal)) throw error;
    return { status: "error" };
  }
}
