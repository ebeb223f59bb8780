import type {
  QueryMode,
  SearchFilters,
  SearchResults,
  SearchState,
  SearchSuggestions,
} from "vyx-common/models/search";

/** Results with the filters of their request. */
export interface ShownResults {
  results: SearchResults;
  filters: SearchFilters;
}

export interface SearchProgress {
  suggestions?: SearchSuggestions;
  results:
    | { status: "idle" }
    /** The results of the search before stay meanwhile. */
    | { status: "loading"; shown?: ShownResults }
    | { status: "ready"; shown: ShownResults }
    | { status: "error"; offline: boolean };
  nextPage: "idle" | "loading" | "failed";
}

export type SearchEvent =
  | { type: "changed"; mode: QueryMode }
  | { type: "finished"; mode: QueryMode; state: SearchState; filters: SearchFilters; offline: boolean }
  | { type: "more" }
  | { type: "moreLoaded"; results: SearchResults }
  | { type: "moreFailed" };

export const NO_SEARCH: SearchProgress = { results: { status: "idle" }, nextPage: "idle" };

export const shownResults = ({ results }: SearchProgress): ShownResults | undefined =>
  "shown" in results ? results.shown : undefined;

function changed(progress: SearchProgress, mode: QueryMode): SearchProgress {
  if (mode === "start") return NO_SEARCH;
  const isLoading = mode === "results";
  return {
    ...progress,
    ...(isLoading && { results: { status: "loading", shown: shownResults(progress) } }),
    nextPage: "idle",
  };
}

function finished(
  progress: SearchProgress,
  { mode, state, filters, offline }: Extract<SearchEvent, { type: "finished" }>,
): SearchProgress {
  const isReady = state.status === "ready";
  if (mode === "suggest") {
    return { ...progress, suggestions: isReady && state.mode === "suggest" ? state.suggestions : undefined };
  }
  return isReady && state.mode === "results"
    ? { ...progress, results: { status: "ready", shown: { results: state.results, filters } } }
    : { ...progress, results: { status: "error", offline } };
}

export function searchProgress(progress: SearchProgress, event: SearchEvent): SearchProgress {
  const shown = shownResults(progress);
  switch (event.type) {
    case "changed":
      return changed(progress, event.mode);
    case "finished":
      return finished(progress, event);
    case "more":
      return { ...progress, nextPage: "loading" };
    case "moreLoaded":
      if (!shown) return progress;
      return {
        ...progress,
        results: { status: "ready", shown: { ...shown, results: event.results } },
        nextPage: "idle",
      };
    case "moreFailed":
      return { ...progress, nextPage: "failed" };
  }
}
