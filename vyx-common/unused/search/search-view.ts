import { type Locale, plural, type Translate } from "../../i18n";
import { type FilterOption, langOptions, typeOptions } from "../../models/search/rows/filter-options";
import { type CountLine, countLine } from "../../models/search/rows/result-count";
import { groupsOf, type ResultGroup } from "../../models/search/rows/search-row";
import type { SearchState } from "../../models/search/run-search";
import { filtersOn, NO_FILTERS, type SearchFilters } from "../../models/search/search-filters";
import { normaliseQuery, type QueryMode, queryMode } from "../../models/search/search-query";
import type { SearchResults } from "../../models/search/search-records";
import type { Me } from "../../models/service";
import { buildSearchStart, type SearchStart, type SearchStartData } from "./search-start";
import { type SuggestionRow, suggestionRows } from "./suggestion-rows";

/** A whole search page as records. */
export interface SearchView {
  mode: QueryMode;
  query: string;
  filters: {
    badge: number;
    type: readonly FilterOption<SearchFilters["type"]>[];
    lang: readonly FilterOption[];
    value: SearchFilters;
  };
  suggestions: readonly SuggestionRow[];
  groups: readonly ResultGroup[];
  hasMore: boolean;
  start?: SearchStart;
  error?: string;
  count?: CountLine;
  showLabel?: string;
  empty?: { title: string; body: string; reset: string };
}

export interface SearchViewOptions {
  query: string;
  filters?: SearchFilters;
  state: SearchState;
  start?: SearchStartData;
  me: Pick<Me, "signedIn"> | null;
  locale: Locale;
  t: Translate;
}

const NO_START: SearchStartData = { recent: null, trending: null, browse: null };

function resultsView(
  results: SearchResults,
  query: string,
  { filters = NO_FILTERS, locale, t }: SearchViewOptions,
): Partial<SearchView> {
  const { total, nextCursor } = results;
  const groups = groupsOf(results, t);
  return {
    groups,
    count: countLine(total, filters, locale, t),
    showLabel: plural("search.show", total, locale, t),
    hasMore: nextCursor !== undefined,
    ...((total === 0 || groups.length === 0) && {
      empty: {
        title: t("search.emptyTitle", { query }),
        body: t("search.emptyBody"),
        reset: t("search.emptyReset"),
      },
    }),
  };
}

export function buildSearchView(options: SearchViewOptions): SearchView {
  const { filters = NO_FILTERS, state, start = NO_START, me, t } = options;
  const mode = queryMode(options.query);
  const query = normaliseQuery(options.query);
  const results = state.status === "ready" && state.mode === "results" ? state.results : undefined;
  const view: SearchView = {
    mode,
    query,
    filters: {
      badge: filtersOn(filters),
      type: typeOptions(results?.facets, filters, t),
      lang: langOptions(results?.facets, filters, t),
      value: filters,
    },
    suggestions: [],
    groups: [],
    hasMore: false,
  };
  if (mode === "start") return { ...view, start: buildSearchStart(start, me, t) };
  if (state.status === "error") return { ...view, error: t("search.error") };
  // What still shows for an earlier query belongs to another page.
  if (state.status !== "ready" || state.mode !== mode) return view;
  return state.mode === "suggest"
    ? { ...view, suggestions: suggestionRows(state.suggestions) }
    : { ...view, ...resultsView(state.results, query, options) };
}
