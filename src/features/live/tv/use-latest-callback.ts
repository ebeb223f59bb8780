import { useInsertionEffect, useRef } from "react";

/** The same function at every draw, which does what the latest one would. */
export function useLatestCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useRef(callback);
  useInsertionEffect(() => {
    latest.current = callback;
  });
  return useRef((...args: Args) => latest.current(...args)).current;
}
