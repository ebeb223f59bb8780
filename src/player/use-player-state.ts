import { startTransition, useEffect, useState, useSyncExternalStore } from "react";
import type { Unsubscribe } from "vyx-common/models/ports";

interface Source {
  subscribe(listener: () => void): Unsubscribe;
}

/** Re-renders only when the selected value changes. */
export const usePlayerState = <From extends Source, Value>(
  from: From,
  select: (from: From) => Value,
): Value => useSyncExternalStore(from.subscribe, () => select(from));

/** The same for what isn't visible: re-renders only after what a key should show is on the screen. */
export function useLatePlayerState<From extends Source, Value>(
  from: From,
  select: (from: From) => Value,
): Value {
  const [value, setValue] = useState(() => select(from));
  // An effect event wouldn't do: in a memoised component React 19.2 keeps the first one for good.
  useEffect(() => {
    const follow = () => startTransition(() => setValue(() => select(from)));
    follow();
    return from.subscribe(follow);
  }, [from, select]);
  return value;
}
