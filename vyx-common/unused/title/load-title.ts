import type { ContentReads, RelatedList, SeasonPage, TitlePage } from "../../models/content";
import type { LocalFirstStore } from "../../models/local-first";
import { isUnavailable } from "../../models/title/is-unavailable";

export type TitleLoad = { status: "ready"; page: TitlePage } | { status: "unavailable" };

/** The page with the viewer's marks as the device holds them. */
export const withLocalMarks = (page: TitlePage, store: Pick<LocalFirstStore, "has">): TitlePage => ({
  ...page,
  inMyList: store.has("myList", page.id),
  favourite: store.has("favourite", page.id),
  liked: store.has("like", page.id),
});

export async function loadTitle(
  reads: Pick<ContentReads, "getTitle">,
  titleId: string,
  signal?: AbortSignal,
  store?: Pick<LocalFirstStore, "noteTitlePage" | "has">,
): Promise<TitleLoad> {
  let page: TitlePage;
  try {
    page = await reads.getTitle(titleId, signal);
  } catch (error) {
    if (isUnavailable(error)) return { status: "unavailable" };
    throw error;
  }
  if (!store) return { status: "ready", page };
  store.noteTitlePage(page);
  return { status: "ready", page: withLocalMarks(page, store) };
}

export const loadSeason = (
  reads: Pick<ContentReads, "getSeasonEpisodes">,
  titleId: string,
  seasonNumber: number,
  signal?: AbortSignal,
): Promise<SeasonPage> => reads.getSeasonEpisodes(titleId, seasonNumber, signal);

export const loadRelated = (
  reads: Pick<ContentReads, "getRelatedTitles">,
  titleId: string,
  signal?: AbortSignal,
): Promise<RelatedList> => reads.getRelatedTitles(titleId, signal);
