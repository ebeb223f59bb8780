import { isTV } from "../device";

/** A browser clicks at every repeat of a held Enter key, by then on what the first press opened. Phones press once. */
function ignoreRepeat(event: KeyboardEvent) {
  if (!isTV() && event.repeat && event.key === "Enter") event.preventDefault();
}

export const startSinglePresses = () => window.addEventListener("keydown", ignoreRepeat, true);
