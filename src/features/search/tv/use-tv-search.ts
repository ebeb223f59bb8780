import { startTransition, useCallback, useEffect, useState } from "react";
import {
  NO_FILTERS,
  normaliseQuery,
  type QueryMode,
  queryMode,
  type SearchResults,
} from "vyx-common/models/search";
import { searchSoon } from "../search-soon";

interface Outcome {
  key: string;
  /** Without them, the search failed. */
  results?: SearchResults;
}

export interface TvSearchState {
  mode: QueryMode;
  status: "idle" | "loading" | "ready" | "error";
  /** Results of the last completed query. */
  results?: SearchResults;
}

function stateOf(mode: QueryMode, key: string, outcome: Outcome | undefined): TvSearchState {
  if (mode !== "results") return { mode, status: "idle" };
  if (outcome?.key !== key) return { mode, status: "loading", results: outcome?.results };
  return outcome.results ? { mode, status: "ready", results: outcome.results } : { mode, status: "error" };
}

/** Searches for what is in the field. */
export function useTvSearch(query: string, isChosen: boolean): [TvSearchState, retry: () => void] {
  const [retries, setRetries] = useState(0);
  const [outcome, setOutcome] = useState<Outcome>();
  const mode = queryMode(query, isChosen);
  const key = [normaliseQuery(query), retries].join("#");

  useEffect(() => {
    if (mode !== "results") return;
    return searchSoon(query, mode, NO_FILTERS, (state) => {
      const results = state.status === "ready" && state.mode === "results" ? state.results : undefined;
      // The cards take longer to render than a letter may wait.
      startTransition(() => setOutcome({ key, results }));
    });
  }, [mode, query, key]);

  const retry = useCallback(() => setRetries((count) => count + 1), []);
  return [stateOf(mode, key, outcome), retry];
}
