import type { Unsubscribe } from "vyx-common/models/ports";
import { FOCUS_RETRY_MS, requestFocusUntil } from "../../../tv/focus-request";
import type { FocusTarget } from "../../../tv/focus-target";

/** Gives a screen's first control focus, once. */
export interface FirstFocus {
  ask(control: FocusTarget): void;
  /** The control has focus. */
  took(): void;
  stop(): void;
}

export function createFirstFocus(scheduleMs: readonly number[] = FOCUS_RETRY_MS): FirstFocus {
  let hasFocus = false;
  let cancel: Unsubscribe | undefined;
  return {
    ask(control) {
      if (!control || cancel) return;
      cancel = requestFocusUntil(control, () => hasFocus, scheduleMs);
    },
    took() {
      hasFocus = true;
    },
    stop: () => cancel?.(),
  };
}
