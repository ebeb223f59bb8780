import type { Unsubscribe } from "vyx-common/models/ports";
import {
  DEBOUNCE_MS,
  type QueryMode,
  runSearch,
  type SearchFilters,
  type SearchState,
} from "vyx-common/models/search";
import { search, searchSuggest } from "../../api/client";
import { localSearch } from "../../app/content/reads";
import { timers } from "../../platform/timers";

const FAILED: SearchState = { status: "error" };

/** Searches once the field hasn't changed for a while. Returns a function that cancels it. */
export function searchSoon(
  text: string,
  mode: QueryMode,
  filters: SearchFilters,
  report: (state: SearchState) => void,
): Unsubscribe {
  const cancel = new AbortController();
  const { signal } = cancel;
  async function run() {
    const running = runSearch({ search, searchSuggest }, text, filters, signal, localSearch(), mode);
    const state = await running.catch(() => FAILED);
    if (!signal.aborted) report(state);
  }
  const stopWaiting = timers.after(DEBOUNCE_MS, () => void run());
  return () => {
    stopWaiting();
    cancel.abort();
  };
}
