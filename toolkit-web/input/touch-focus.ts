import { isTV } from "../device";
import { isTextField } from "./text-editing";

function keepFocus(event: MouseEvent) {
  if (!isTV() && event.target instanceof Element && !isTextField(event.target)) event.preventDefault();
}

/** A touch presses a control without giving it focus, as on phones. */
export const startTouchFocus = () => window.addEventListener("mousedown", keepFocus);
