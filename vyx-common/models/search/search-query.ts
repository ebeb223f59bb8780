/** Characters from which a query finds results; a shorter one only gets suggestions. */
export const RESULTS_FROM = 3;
/** How long the field must stay as it is before a search runs. */
export const DEBOUNCE_MS = 250;
export const SEARCH_DEBOUNCE = { waitMs: DEBOUNCE_MS, resultsFrom: RESULTS_FROM } as const;

export type QueryMode = "start" | "suggest" | "results";

/** A query without the white space that the viewer didn't mean. */
export const normaliseQuery = (text: string): string => text.trim().replace(/\s+/g, " ");

/** Text chosen from a list is a whole name, however short. */
export function queryMode(text: string, isChosen = false): QueryMode {
  const { length } = [...normaliseQuery(text)];
  if (length === 0) return "start";
  return length < RESULTS_FROM && !isChosen ? "suggest" : "results";
}

export const debounceWaitMs = (lastChangeMs: number, nowMs: number, waitMs: number = DEBOUNCE_MS): number =>
  Math.max(0, lastChangeMs + waitMs - nowMs);
