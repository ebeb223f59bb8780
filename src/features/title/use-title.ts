import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef, useState, useSyncExternalStore } from "react";
import { onProgressSaved } from "vyx-common/models/playback";
import { getRelatedTitles, getSeasonEpisodes, getTitle } from "../../app/content/reads";
import { localFirst } from "../../app/local-first/local-first";
import {
  createTitleStore,
  type TitlePlan,
  type TitleSources,
  type TitleState,
  type TitleStore,
} from "./title-store";

const SOURCES: TitleSources = {
  reads: { getTitle, getSeasonEpisodes, getRelatedTitles },
  notePage: (page) => localFirst().noteTitlePage(page),
};

/** Reads a title while its page is mounted, and again whenever the viewer comes back to it. */
export function useTitle(titleId: string, plan: TitlePlan): [TitleState, TitleStore] {
  const [title] = useState(() => createTitleStore(titleId, plan, SOURCES));
  const state = useSyncExternalStore(title.subscribe, title.state);

  useEffect(() => title.open(), [title]);

  const isFirstFocus = useRef(true);
  useFocusEffect(
    useCallback(() => {
      if (!isFirstFocus.current) title.reload();
      isFirstFocus.current = false;
      // The player hands in the last position while this page is back already.
      const stopListening = onProgressSaved(title.reload);
      return () => {
        stopListening();
        title.stopReload();
      };
    }, [title]),
  );
  return [state, title];
}
