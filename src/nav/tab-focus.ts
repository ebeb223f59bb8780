import type { FocusEvent } from "react-native";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { requestFocus, requestFocusUntil } from "../tv/focus-request";
import { resume } from "../tv/focus-resume";
import { type FocusTarget, viewOf } from "../tv/focus-target";
import { handOffFocus } from "./side-nav-focus";
import type { RegisterInitialFocus } from "./tab-initial-focus";

/** Follows focus within a tab. */
interface TabFocusEvents {
  onFocus(event: FocusEvent): void;
  onBlur(): void;
}

/** Where focus was, and where it begins, in each tab. */
export function createTabFocus() {
  const last = new Map<string, FocusTarget>();
  const initial = new Map<string, FocusTarget>();
  const registers = new Map<string, RegisterInitialFocus>();
  const events = new Map<string, TabFocusEvents>();
  let focusedKey: string | undefined;
  let cancelAsking: Unsubscribe = () => {};
  const entered = new Set<string>();
  const notes = createListeners();

  return {
    /** Whether focus has ever been in a tab. */
    hasEntered: (key: string) => entered.has(key),
    hasFocus: (key: string) => focusedKey === key,
    onNote: notes.add,
    /** The same functions for the same tab. */
    eventsOf(key: string): TabFocusEvents {
      const known = events.get(key) ?? {
        onFocus({ target }) {
          focusedKey = key;
          last.set(key, target as unknown as FocusTarget);
          entered.add(key);
          notes.emit();
        },
        onBlur() {
          if (focusedKey === key) focusedKey = undefined;
        },
      };
      events.set(key, known);
      return known;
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
    /** The application that is opened again gives focus back to the tab, not to what led out. */
    resumeIn(key: string) {
      const view = viewOf(last.get(key));
      if (view && typeof view !== "number") resume.note(view);
    },
    stop: () => cancelAsking(),
  };
}
