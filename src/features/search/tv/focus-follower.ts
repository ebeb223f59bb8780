import type { Unsubscribe } from "vyx-common/models/ports";
import {
  fieldFocused,
  focusAt,
  focusLeft,
  genreChosen,
  gridLeft,
  keyboardClosed,
  keyboardOpened,
  resultsArrived,
  SEARCH_START,
  type SearchFocus,
  searchBack,
} from "./search-focus";

/** The system takes focus from a field when its keyboard closes, and the field takes it back within this time. */
export const FIELD_RETURN_MS = 400;
const FRAME_MS = 16;

export interface FocusFollowerOptions {
  /** Both return a function that ends the request. */
  focusField(): Unsubscribe;
  focusResult(index: number): Unsubscribe;
  /** Whether the viewer is in the side navigation. */
  isElsewhere(): boolean;
  after(ms: number, act: () => void): Unsubscribe;
}

/** Follows focus on the search page, and moves it where a closed keyboard or new results lead. */
export function createFocusFollower({ focusField, focusResult, isElsewhere, after }: FocusFollowerOptions) {
  let state = SEARCH_START;
  let count = 0;
  let cancelRequest: Unsubscribe = () => {};

  /** For focus that has moved already. */
  function note(next: SearchFocus) {
    if (next === state) return;
    cancelRequest();
    state = next;
  }

  function move(next: SearchFocus) {
    if (next === state) return;
    note(next);
    if (next.focus.at === "result") cancelRequest = focusResult(next.focus.index);
    if (next.focus.at === "field") cancelRequest = focusField();
  }

  /** Unless another control of the page takes focus first. */
  function noteSoon(ms: number, step: (state: SearchFocus) => SearchFocus) {
    const before = state;
    after(ms, () => {
      if (state === before) note(step(state));
    });
  }

  return {
    keyboardOpened: () => note(keyboardOpened()),
    keyboardClosed: () => move(keyboardClosed(state, count)),
    /** Call it whenever the number of results that can take focus changes. */
    resultsChanged(next: number) {
      count = next;
      if (isElsewhere()) note(focusLeft(state));
      move(resultsArrived(state, count));
    },
    /** Whether Back was for this page. */
    back(): boolean {
      const next = searchBack(state);
      if (next) move(next);
      return next !== null;
    },
    fieldFocused: () => note(fieldFocused(state)),
    fieldBlurred: () => noteSoon(FIELD_RETURN_MS, (now) => (isElsewhere() ? focusLeft(now) : now)),
    cardFocused: (at: "result" | "genre", index: number) => note(focusAt({ at, index })),
    cardBlurred: () => noteSoon(FRAME_MS, gridLeft),
    /** A genre was chosen, or the search is tried again. */
    awaitResults: () => move(genreChosen()),
    left: () => note(focusLeft(state)),
  };
}
