import { useRef } from "react";
import { useLatest } from "vyx-common/react";

/** The same function at every render, which does what the latest one would. */
export function useLatestCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useLatest(callback);
  return useRef((...args: Args) => latest.current(...args)).current;
}
