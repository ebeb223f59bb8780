import { useCallback, useRef, useState } from "react";
import type { TrendingList } from "vyx-common/models/search";
import { useContentVersion } from "../../../app/config/config-provider";
import { getTrending } from "../../../app/content/reads";
import { useReading } from "../../../app/freshness";

export interface Trending {
  /** Kept while it reloads. */
  list?: TrendingList;
  failed: boolean;
}

/** The Top 10. */
export function useTrending(): [Trending, reload: () => void] {
  const version = useContentVersion();
  const [trending, setTrending] = useState<Trending>({ failed: false });
  const isShown = useRef(false);

  const load = useCallback(async (signal?: AbortSignal) => {
    setTrending(({ list }) => ({ list, failed: false }));
    const list = await getTrending(signal, isShown.current).catch(() => undefined);
    if (signal?.aborted) return;
    if (list) isShown.current = true;
    setTrending((before) => (list ? { list, failed: false } : { ...before, failed: true }));
  }, []);

  useReading(
    // biome-ignore lint/correctness/useExhaustiveDependencies: each edition has a list of its own.
    useCallback(() => {
      const cancel = new AbortController();
      void load(cancel.signal);
      return () => cancel.abort();
    }, [load, version]),
  );
  return [trending, () => void load()];
}
