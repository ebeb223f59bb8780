import type { RemoteAction } from "vyx-common/tv";

/** Decides whether the home still requests focus for its initial target. Keys name focus targets. */
export interface InitialFocus {
  shouldAsk(key: string): boolean;
  done(key: string): boolean;
  focused(key: string): void;
  viewerActed(): void;
  /** The viewer wants to go on here after all. */
  viewerReturned(): void;
  /** The viewer has taken over. */
  readonly held: boolean;
}

export function createInitialFocus(keyCount: () => number): InitialFocus {
  /** Remote keys pressed when focus was first requested. */
  let keysBefore: number | null = null;
  let hasActed = false;
  let last: string | null = null;
  const isHeld = () => hasActed || (keysBefore !== null && keyCount() !== keysBefore);

  return {
    shouldAsk(key) {
      if (isHeld()) return false;
      keysBefore ??= keyCount();
      return key !== last;
    },
    done: (key) => key === last || isHeld(),
    focused(key) {
      last = key;
    },
    viewerActed() {
      hasActed = true;
    },
    viewerReturned() {
      hasActed = false;
      keysBefore = null;
    },
    get held() {
      return isHeld();
    },
  };
}

interface SideNav {
  /** One of its items has focus. */
  isOpen: boolean;
  isRtl: boolean;
}

/** Whether a key leads into the side navigation or along it. Who has gone there stays there. */
export function walksSideNav(action: RemoteAction, { isOpen, isRtl }: SideNav): boolean {
  if (action === "focusUp" || action === "focusDown") return isOpen;
  return action === "back" || action === (isRtl ? "focusRight" : "focusLeft");
}
