/*
 * Ties a matches store to the life of a component: it is made on the first render, opened on
 * mounting and read again on later occasions. The result joins the store's actions with its latest
 * state.
 */
import { useCallback, useEffect, useState, useSyncExternalStore } from "react";
import { createMatchesStore } from "vyx-common/models/matches";
import { getMatches } from "../../api/client";
import { type Occasion, useReading } from "../../app/freshness";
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
  useReading(
    useCallback(
      (occasion: Occasion) => {
        // The effect above already opens the store, so rereading on "opened" as well would be one
        // read too many.
        if (occasion !== "opened") matches.reread();
      },
      [matches],
    ),
  );
  return { ...matches, ...useSyncExternalStore(matches.subscribe, matches.state) };
}
