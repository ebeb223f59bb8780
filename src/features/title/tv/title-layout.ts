import type { Locale } from "vyx-common/brand";
import type { TitlePage } from "vyx-common/models/content";
import * as library from "vyx-common/tv";
import { appTarget } from "../../../nav/app-target";
import { appEpisode, type EpisodeRowView } from "../app-title";

export type TvTitleAction = library.TvTitleAction;

export interface TvTitleLayout extends library.TvTitleLayout {
  /** Fills the page behind everything; takes the place of `art`. */
  backdrop?: library.TitlePicture;
}

export const titleArtUrl = ({ artwork }: Pick<TitlePage, "artwork">): string | undefined =>
  artwork.hero16x9?.url || undefined;

export const titleBackdropUrl = (
  { artwork }: Pick<TitlePage, "artwork">,
  locale: Locale,
): string | undefined => (locale === "ar" && artwork.heroTVAr?.url) || artwork.heroTV?.url || undefined;

function titlePictures(page: TitlePage, locale: Locale): Pick<TvTitleLayout, "art" | "backdrop"> {
  const backdrop = titleBackdropUrl(page, locale);
  if (backdrop) return { backdrop: library.titlePicture(backdrop) };
  const art = titleArtUrl(page);
  return art ? { art: library.titlePicture(art) } : {};
}

export function tvTitleLayout(page: TitlePage, options: library.TvTitleOptions): TvTitleLayout {
  const { art: _, actions, ...layout } = library.tvTitleLayout(page, options);
  return {
    ...layout,
    ...titlePictures(page, options.locale),
    actions: actions.map((action) =>
      action.target ? { ...action, target: appTarget(action.target) } : action,
    ),
  };
}

export interface TvEpisodes extends Omit<library.TvEpisodes, "cards"> {
  cards: readonly EpisodeRowView[];
}

export function tvEpisodes(...facts: Parameters<typeof library.tvEpisodes>): TvEpisodes {
  const { cards, ...episodes } = library.tvEpisodes(...facts);
  return { ...episodes, cards: cards.map(appEpisode) };
}
