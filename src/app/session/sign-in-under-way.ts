import { useEffect, useSyncExternalStore } from "react";
import { createListeners } from "vyx-common/models/ports";

const changes = createListeners();
let isUnderWay = false;

function set(next: boolean) {
  isUnderWay = next;
  changes.emit();
}

/** Whether the first screen of signing in has something to lose. */
export const useSignInUnderWay = (): boolean => useSyncExternalStore(changes.add, () => isUnderWay);

/** Called by that screen. */
export function useTellSignInUnderWay(isSo: boolean): void {
  useEffect(() => {
    if (!isSo) return;
    set(true);
    return () => set(false);
  }, [isSo]);
}
