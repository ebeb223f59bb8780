import type { Unsubscribe } from "vyx-common/models/ports";
import { claimFocus } from "../../../tv/focus-request";
import type { FocusTarget } from "../../../tv/focus-target";

/** Gives a screen's first control focus, once. */
export interface FirstFocus {
  ask(control: FocusTarget): void;
  /** The control has focus. */
  took(): void;
  stop(): void;
}

export function createFirstFocus(): FirstFocus {
  let hasFocus = false;
  let cancel: Unsubscribe | undefined;
  return {
    ask(control) {
      if (!control || cancel) return;
      cancel = claimFocus(control, () => hasFocus);
    },
    took() {
      hasFocus = true;
    },
    stop: () => cancel?.(),
  };
}
