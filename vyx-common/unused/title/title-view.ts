import type { Locale, Translate } from "../../i18n";
import type { RelatedList, SeasonPage, TitlePage } from "../../models/content";
import { badgesOf, type CardItem } from "../../models/home";
import { type EpisodeRowView, episodeRow } from "../../models/title/episode-row";
import { type HeroTreatment, heroTreatment } from "../../models/title/hero-art";
import { type MyListButton, myListButton } from "../../models/title/my-list";
import { type PrimaryAction, primaryAction } from "../../models/title/primary-action";
import { relatedItems } from "../../models/title/related-items";
import { initialSeason, seasonLabel, seasonNote } from "../../models/title/seasons";
import { type DetailRow, detailRows, languagesLine, metaLine } from "../../models/title/title-texts";

export interface TitleView {
  id: string;
  hero: HeroTreatment & { image?: { url: string } };
  title: string;
  tagline?: string;
  badges: readonly string[];
  meta: string;
  synopsis?: string;
  languages?: string;
  details: readonly DetailRow[];
  primary: PrimaryAction;
  myList: MyListButton;
  seasons: readonly { number: number; label: string; note: string; selected: boolean }[];
  episodes: readonly EpisodeRowView[];
  related: readonly CardItem[];
}

export interface TitleViewSources {
  page: TitlePage;
  /** By season number. */
  seasonEpisodes: ReadonlyMap<number, SeasonPage>;
  related?: RelatedList;
  /** The season to show. */
  season?: number;
  inMyList?: boolean;
  locale: Locale;
  t: Translate;
}

/** Everything that a title page shows. */
export function buildTitleView(sources: TitleViewSources): TitleView {
  const { page, seasonEpisodes, related, season = initialSeason(page), locale, t } = sources;
  const { tagline, artwork, seasons, resume } = page;
  const synopsis = page.synopsis?.trim();
  const languages = languagesLine(page, locale, t);
  const image = artwork.hero16x9 ?? artwork.poster2x3;
  const episodesOf = (number: number | undefined) =>
    number === undefined ? undefined : seasonEpisodes.get(number);
  return {
    id: page.id,
    hero: { ...heroTreatment(page), ...(image?.url && { image: { url: image.url } }) },
    title: page.name,
    ...(tagline && { tagline }),
    badges: badgesOf(page),
    meta: metaLine(page, locale, t),
    ...(synopsis && { synopsis }),
    ...(languages && { languages }),
    details: detailRows(page, locale, t),
    primary: primaryAction(page, episodesOf(seasons[0]?.number), t),
    myList: myListButton(page, sources.inMyList ?? page.inMyList ?? false, t),
    seasons: seasons.map((each) => ({
      number: each.number,
      label: seasonLabel(each, t),
      note: seasonNote(each, locale, t),
      selected: each.number === season,
    })),
    episodes: (episodesOf(season)?.episodes ?? []).map((episode) =>
      episodeRow(episode, resume?.episodeId, locale, t),
    ),
    related: relatedItems(page, related?.items ?? [], t),
  };
}
