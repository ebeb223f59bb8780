import { useCallback, useRef, useState } from "react";
import { withoutRecent } from "vyx-common/models/search";
import type { RecentSearch } from "vyx-common/models/service";
import { clearRecentSearches, getRecentSearches } from "../../../api/client";
import { useReading } from "../../../app/freshness";
import { useAvailability } from "../../../app/online-reporting";
import { useActiveProfile } from "../../../app/session/session-provider";

const NONE: readonly RecentSearch[] = [];

export interface RecentSearches {
  items: readonly RecentSearch[];
  load(): Promise<void>;
  /** Removes one, or all of them without a query. */
  remove(query?: string): Promise<void>;
}

/** The profile's earlier searches, read whenever the start page shows. */
export function useRecentSearches(isShown: boolean): RecentSearches {
  const profileId = useActiveProfile()?.id;
  const { beforeAction } = useAvailability("search");
  const [items, setItems] = useState(NONE);
  /** A response is dropped when this has changed since its request. */
  const version = useRef(0);

  const load = useCallback(async () => {
    version.current += 1;
    const own = version.current;
    if (profileId === undefined) return setItems(NONE);
    if (beforeAction().state !== "available") return;
    const recent = await getRecentSearches().catch(() => undefined);
    if (recent && version.current === own) setItems(recent.items);
  }, [profileId, beforeAction]);

  const remove = useCallback(
    async (query?: string) => {
      version.current += 1;
      setItems((now) => (query === undefined ? NONE : withoutRecent(now, query)));
      await clearRecentSearches(query).catch(load);
    },
    [load],
  );

  useReading(
    useCallback(() => {
      if (isShown) void load();
    }, [isShown, load]),
  );
  return { items, load, remove };
}
