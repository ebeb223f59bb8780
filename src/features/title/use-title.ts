import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useState, useSyncExternalStore } from "react";
import { onProgressSaved } from "vyx-common/models/playback";
import { getOwnEpisodes, getOwnTitle, getRelatedTitles, isKeptBack } from "../../app/content/reads";
import { type Occasion, useReading } from "../../app/freshness";
import { localFirst } from "../../app/local-first/local-first";
import { profilePolicies } from "../../app/session/profile-policies";
import {
  createTitleStore,
  type TitlePlan,
  type TitleSources,
  type TitleState,
  type TitleStore,
} from "./title-store";

const SOURCES: TitleSources = {
  getTitle: getOwnTitle,
  getSeasonEpisodes: getOwnEpisodes,
  getRelatedTitles,
  notePage: (page) => localFirst().noteTitlePage(page),
};

/** The title of a page, as it is now. */
export function useTitle(titleId: string, plan: TitlePlan): [TitleState, TitleStore] {
  const [title] = useState(() => createTitleStore(titleId, plan, SOURCES));
  const state = useSyncExternalStore(title.subscribe, title.state);

  useEffect(() => title.open(), [title]);

  useReading(
    useCallback(
      (occasion: Occasion) => {
        if (occasion !== "opened") title.reload();
        return title.stopReload;
      },
      [title],
    ),
  );
  // The player hands in the last position while this page is back already.
  useFocusEffect(useCallback(() => onProgressSaved(title.reload), [title]));

  // A parent may block a title while the child has its page open.
  const isBlocked = useSyncExternalStore(profilePolicies.subscribe, () => isKeptBack(titleId));
  return [isBlocked ? { ...state, page: { status: "unavailable" } } : state, title];
}
