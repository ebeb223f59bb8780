import { useEffect, useState, useSyncExternalStore } from "react";
import { createMatchesStore } from "vyx-common/models/matches";
import { getMatches } from "../../api/client";
import { readCachedMatches, writeCachedMatches } from "../../app/startup-cache";
import { timers } from "../../platform/timers";

/** The tournament's matches, for as long as the screen is there. */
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
