import { createListeners } from "vyx-common/models/ports";
import type { FocusSignal } from "../../platform/view/focused-view";

/** Whether a card has focus, for those of its views that show it. */
export interface CardFocus extends FocusSignal {
  set(focused: boolean): void;
}

export function createCardFocus(): CardFocus {
  const changes = createListeners();
  let focused = false;
  return {
    has: () => focused,
    set(next) {
      if (next === focused) return;
      focused = next;
      changes.emit();
    },
    subscribe: changes.add,
  };
}
