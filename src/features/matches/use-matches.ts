import { useEffect, useState, useSyncExternalStore } from "react";
import { createMatchesStore } from "vyx-common/models/matches";
import { getMatches } from "../../api/client";
import { readCachedMatches, writeCachedMatches } from "../../app/startup-cache";
import { timers } from "../../platform/timers";

/** The tournament's matches, kept up to date while the screen is mounted. */
export function useMatches() {
  const [matches] = useState(() =>
    createMatchesStore({
      getMatches,
      readCached: readCachedMatches,
      writeCached: (list) => void writeCachedMatches(list),
      timers,
    }),
  );
  useEffect(() => matches.open(), [matches]);
  return { ...matches, ...useSyncExternalStore(matches.subscribe, matches.state) };
}
