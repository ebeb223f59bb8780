export type NavItemLook = "focused" | "current" | "rest";

export function navItemLook(focused: boolean, current: boolean): NavItemLook {
  if (focused) return "focused";
  return current ? "current" : "rest";
}

/** Back on the rail exits the application from Home, and elsewhere returns to the content. */
export const navBackStep = (tab: string): "leave" | "close" => (tab === "Home" ? "leave" : "close");

/** An item may report that it lost focus after the next one has it. */
export const navFocusAfterBlur = (focusedIndex: number | null, blurredIndex: number): number | null =>
  focusedIndex === blurredIndex ? null : focusedIndex;

export const retryHandOff = ({
  itemHasFocus,
  keySinceAsk,
}: {
  itemHasFocus: boolean;
  keySinceAsk: boolean;
}): boolean => itemHasFocus && !keySinceAsk;

interface HandOff<Control> {
  /** The control that had focus last in the tab, and the one that its screen named. */
  last: Control | null | undefined;
  initial: Control | null | undefined;
  /** Whether `last` was tried before and didn't take focus. */
  lastFailed: boolean;
  focus(control: Control): boolean;
  focusUntil(control: Control): void;
  forget(): void;
}

/** Gives focus from the rail to a tab. False when the tab has nothing to give it to. */
export function handOffFocus<Control>(handOff: HandOff<Control>): boolean {
  const { last, initial, lastFailed, focus, focusUntil, forget } = handOff;
  if (last) {
    if (!lastFailed && focus(last)) return true;
    forget();
  }
  if (!initial) return false;
  focusUntil(initial);
  return true;
}
