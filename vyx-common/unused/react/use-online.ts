import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import { usePorts } from "../../react/ports-provider";

export function useOnline() {
  const { online } = usePorts();
  const offline = useSyncExternalStore(online.subscribeOffline, online.isOffline);
  return { online: !offline, offline, retryAll: online.retryAll };
}

/** Runs the function given last whenever everything is to load again. */
export function useOnRetry(load: () => void): void {
  const { online } = usePorts();
  const retry = useEffectEvent(load);
  useEffect(() => online.onRetry(() => retry()), [online]);
}
