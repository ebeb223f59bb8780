import { useCallback, useEffect, useReducer, useRef, useState } from "react";
import { loadMore, normaliseQuery, type QueryMode, type SearchFilters } from "vyx-common/models/search";
import { search } from "../../../api/client";
import { localSearch } from "../../../app/content/reads";
import { isOffline } from "../../../app/online-reporting";
import { searchSoon } from "../search-soon";
import { NO_SEARCH, type SearchProgress, searchProgress } from "./search-progress";

interface SearchActions {
  retry(): void;
  more(): void;
}

/** Searches for what is in the field whenever it or a filter changes. */
export function useSearchProgress(
  text: string,
  mode: QueryMode,
  filters: SearchFilters,
): [SearchProgress, SearchActions] {
  const [retries, setRetries] = useState(0);
  const [progress, dispatch] = useReducer(searchProgress, NO_SEARCH);
  const nextPage = useRef<AbortController>(undefined);
  const query = normaliseQuery(text);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a retry repeats the search.
  useEffect(() => {
    dispatch({ type: "changed", mode });
    if (mode === "start") return;
    const stop = searchSoon(query, mode, filters, (state) =>
      dispatch({ type: "finished", mode, state, filters, offline: isOffline() }),
    );
    return () => {
      stop();
      nextPage.current?.abort();
    };
  }, [mode, query, filters, retries]);

  // What is about to be replaced has no next page.
  const shown = progress.results.status === "ready" ? progress.results.shown.results : undefined;
  const more = useCallback(async () => {
    if (!shown?.nextCursor) return;
    nextPage.current?.abort();
    const cancel = new AbortController();
    nextPage.current = cancel;
    dispatch({ type: "more" });
    const page = loadMore({ search }, query, filters, shown, cancel.signal, localSearch());
    const results = await page.catch(() => undefined);
    if (!cancel.signal.aborted) dispatch(results ? { type: "moreLoaded", results } : { type: "moreFailed" });
  }, [shown, query, filters]);
  const retry = useCallback(() => setRetries((count) => count + 1), []);
  return [progress, { retry, more: () => void more() }];
}
