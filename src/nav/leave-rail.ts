import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../platform/timers";
import { remoteKeyCount } from "../tv/remote";
import { retryHandOff } from "./side-nav-focus";

/** Time for the focus engine to move focus into the content by itself. */
export const LEAVE_DELAY_MS = 100;
export const LEAVE_VERIFY_MS = 400;

interface LeaveRailOptions {
  /** Focus hasn't got to the content yet. */
  isOutside(): boolean;
  /** Hands focus to a tab; false when there was nothing to hand it to. */
  handOff(tab: string, lastFailed?: boolean): boolean;
  onFailed(): void;
}

/** Takes focus from the rail, or from a hidden tab, to a tab's content, once the engine had its chance. */
export function createLeaveRail({ isOutside, handOff, onFailed }: LeaveRailOptions) {
  let cancel: Unsubscribe = () => {};
  let isStuck = false;

  function fail() {
    isStuck = true;
    onFailed();
  }

  function verify(tab: string) {
    const keys = remoteKeyCount();
    cancel = timers.after(LEAVE_VERIFY_MS, () => {
      const keySinceAsk = remoteKeyCount() !== keys;
      if (retryHandOff({ itemHasFocus: isOutside(), keySinceAsk }) && !handOff(tab, true)) fail();
    });
  }

  return {
    start(tab: string) {
      cancel();
      cancel = timers.after(LEAVE_DELAY_MS, () => {
        isStuck = false;
        if (!isOutside()) return;
        if (handOff(tab)) verify(tab);
        else fail();
      });
    },
    /** Whether the content had nothing to take focus: then Back must lead further than there. */
    isStuck: () => isStuck,
    cancel: () => cancel(),
  };
}
