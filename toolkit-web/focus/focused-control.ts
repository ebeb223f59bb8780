import { reveal } from "../scroll/scroll-into-view";
import { canTakeFocus, focusScope, isFocusable, remember } from "./focusables";

const RECENT_LIMIT = 20;

let current: HTMLElement | null = null;
let recent: WeakRef<HTMLElement>[] = [];
let moves = 0;

/** The control that had focus last, whether or not it still can have it. */
export const lastFocused = () => current;

/** The controls that had focus before it, the latest first. */
export const focusedBefore = () =>
  recent.map((ref) => ref.deref()).filter((control) => control !== undefined);

/** The control that the remote control acts on, though the browser may have dropped its own focus for a moment. */
export const focusedControl = () =>
  current && canTakeFocus(current) && focusScope().contains(current) ? current : null;

/** True while the engine itself moves focus: a text field is then only reached, and scroll requests respond to it. */
export const isFocusMoving = () => moves > 0;

export function focus(control: HTMLElement | null, animated = true): boolean {
  if (!control) return false;
  if (control !== document.activeElement) {
    moves += 1;
    control.focus({ preventScroll: true });
    moves -= 1;
  }
  if (control !== document.activeElement) return false;
  reveal(control, animated);
  return true;
}

function noteFocus({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement) || target === current || !isFocusable(target)) return;
  if (current) recent = [new WeakRef(current), ...recent].slice(0, RECENT_LIMIT);
  current = target;
  remember(target);
}

export function followFocus(): () => void {
  // Before the components' own handlers, which may move focus on at once.
  document.addEventListener("focusin", noteFocus, true);
  return () => document.removeEventListener("focusin", noteFocus, true);
}
