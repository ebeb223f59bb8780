import { useCallback, useEffect, useRef, useState } from "react";

const REST_MS = 100;

/** The offset at which a scroll view last stopped. */
export function useRestingOffset(first: number) {
  const [offset, setOffset] = useState(first);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const note = useCallback((next: number) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setOffset(next), REST_MS);
  }, []);
  return [offset, note] as const;
}
