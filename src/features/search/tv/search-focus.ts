/** Where focus is on the television's search. */
export interface SearchFocus {
  focus:
    | { at: "field" }
    /** The system's keyboard is open. */
    | { at: "keyboard" }
    | { at: "result"; index: number }
    | { at: "genre"; index: number }
    /** Outside the field and both grids. */
    | { at: "away" };
  /** Focus goes to the first result as soon as there is one. Only from the field. */
  awaitingResults: boolean;
}

export const focusAt = (focus: SearchFocus["focus"], awaitingResults = false): SearchFocus => ({
  focus,
  awaitingResults,
});

export const SEARCH_START: SearchFocus = focusAt({ at: "field" });

const onResult = (index: number) => focusAt({ at: "result", index });
const onCard = ({ focus }: SearchFocus) => focus.at === "result" || focus.at === "genre";

// A step that changes nothing returns the same object: focus isn't requested again then.

export const keyboardOpened = (): SearchFocus => focusAt({ at: "keyboard" });

/** `count` is the number of results that are ready. */
export function keyboardClosed(state: SearchFocus, count: number): SearchFocus {
  if (state.focus.at !== "keyboard") return state;
  return count > 0 ? onResult(0) : focusAt({ at: "field" }, true);
}

export function resultsArrived(state: SearchFocus, count: number): SearchFocus {
  const { focus, awaitingResults } = state;
  if (focus.at === "result" && focus.index >= count) {
    return count > 0 ? onResult(count - 1) : focusAt({ at: "field" });
  }
  return focus.at === "field" && awaitingResults && count > 0 ? onResult(0) : state;
}

export const fieldFocused = (state: SearchFocus): SearchFocus =>
  onCard(state) || state.focus.at === "away" ? focusAt({ at: "field" }) : state;

/** The viewer went elsewhere from the field, or from the whole screen: nothing may call them back. */
export const focusLeft = (state: SearchFocus): SearchFocus =>
  state.focus.at === "away" ? state : focusAt({ at: "away" });

export const gridLeft = (state: SearchFocus): SearchFocus => (onCard(state) ? focusLeft(state) : state);

/** Null when Back isn't for this screen. */
export const searchBack = (state: SearchFocus): SearchFocus | null =>
  onCard(state) ? focusAt({ at: "field" }) : null;

export const genreChosen = (): SearchFocus => focusAt({ at: "field" }, true);

export const searchSelect = (state: SearchFocus): SearchFocus =>
  state.focus.at === "field" ? keyboardOpened() : state;
