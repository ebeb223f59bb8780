import { startTransition, useCallback, useEffect, useState } from "react";
import {
  NO_FILTERS,
  normaliseQuery,
  type QueryMode,
  queryMode,
  type SearchResults,
} from "vyx-common/models/search";
import { useActiveProfile } from "../../../app/session/session-provider";
import { searchSoon } from "../search-soon";

interface Answer {
  key: string;
  /** Without them, the search failed. */
  results?: SearchResults;
}

export interface TvSearchState {
  mode: QueryMode;
  status: "idle" | "loading" | "ready" | "error";
  /** Of the query, or of the one before while it is searched for. */
  results?: SearchResults;
}

function stateOf(mode: QueryMode, key: string, answer: Answer | undefined): TvSearchState {
  if (mode !== "results") return { mode, status: "idle" };
  if (answer?.key !== key) return { mode, status: "loading", results: answer?.results };
  return answer.results ? { mode, status: "ready", results: answer.results } : { mode, status: "error" };
}

/** Searches for what is in the field, for whoever is watching. */
export function useTvSearch(query: string): [TvSearchState, retry: () => void] {
  const profileId = useActiveProfile()?.id ?? "";
  const [retries, setRetries] = useState(0);
  const [answer, setAnswer] = useState<Answer>();
  const mode = queryMode(query);
  const key = [normaliseQuery(query), retries, profileId].join("#");

  useEffect(() => {
    if (mode !== "results") return;
    return searchSoon(query, NO_FILTERS, (state) => {
      const results = state.status === "ready" && state.mode === "results" ? state.results : undefined;
      // The cards take longer to draw than a letter may wait.
      startTransition(() => setAnswer({ key, results }));
    });
  }, [mode, query, key]);

  const retry = useCallback(() => setRetries((count) => count + 1), []);
  return [stateOf(mode, key, answer), retry];
}
