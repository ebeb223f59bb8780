import type { ContentReads, RelatedList, SeasonPage, TitlePage } from "../content";
import type { LocalFirstStore } from "../local-first";

export type TitleLoad = { status: "ready"; page: TitlePage } | { status: "unavailable" };

/** The title is gone, or hidden from this viewer: the service doesn't tell which. */
export function isUnavailable(error: unknown): boolean {
  if (typeof error !== "object" || error === null) return false;
  const { status, code } = error as { status?: unknown; code?: unknown };
  return status === 404 || code === "NOT_FOUND";
}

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
