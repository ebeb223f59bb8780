import { isTV } from "../device";

/** A browser presses at every repeat of a held Enter key, by then what the first press opened. Phones press once. */
function ignoreRepeat(event: KeyboardEvent) {
  if (isTV() || !event.repeat || event.key !== "Enter") return;
  event.preventDefault();
  // Controls that aren't buttons of the browser's own begin a press by themselves.
  event.stopPropagation();
}

export const startSinglePresses = () => window.addEventListener("keydown", ignoreRepeat, true);
