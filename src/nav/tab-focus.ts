import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { requestFocus, requestFocusUntil } from "../tv/focus-request";
import type { FocusTarget } from "../tv/focus-target";
import { handOffFocus } from "./side-nav-focus";
import type { RegisterInitialFocus } from "./tab-initial-focus";

/** Where focus was, and where it begins, in each tab. */
export function createTabFocus() {
  const last = new Map<string, FocusTarget>();
  const initial = new Map<string, FocusTarget>();
  const registers = new Map<string, RegisterInitialFocus>();
  let cancelAsking: Unsubscribe = () => {};
  const entered = new Set<string>();
  const notes = createListeners();

  return {
    /** Whether focus has ever been in a tab. */
    hasEntered: (key: string) => entered.has(key),
    onNote: notes.add,
    note(key: string, control: FocusTarget) {
      last.set(key, control);
      entered.add(key);
      notes.emit();
    },
    /** The same function for the same tab. */
    registerFor(key: string): RegisterInitialFocus {
      const register =
        registers.get(key) ??
        ((control) => {
          if (control) initial.set(key, control);
          else initial.delete(key);
        });
      registers.set(key, register);
      return register;
    },
    handOff: (key: string, lastFailed: boolean) =>
      handOffFocus<FocusTarget>({
        last: last.get(key),
        initial: initial.get(key),
        lastFailed,
        focus: requestFocus,
        focusUntil(control) {
          cancelAsking();
          cancelAsking = requestFocusUntil(control, () => last.has(key));
        },
        forget: () => void last.delete(key),
      }),
    stop: () => cancelAsking(),
  };
}
