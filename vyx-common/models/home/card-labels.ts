import { formatTime, type Locale, type Translate, timeRange } from "../../i18n";
import type { HeroSlide, OnNow, PersonalRowItem, TitleItem } from "../content";

export const SEPARATOR = " · ";

export type GenreNames = Readonly<Record<string, string>>;

/** Whole percent. */
export function percent(position: number, duration: number): number {
  if (!(duration > 0 && position > 0)) return 0;
  return Math.min(100, Math.round((position / duration) * 100));
}

export function runtimeLabel(minutes: number, t: Translate): string {
  const h = Math.floor(minutes / 60);
  const m = minutes % 60;
  return h > 0 ? t("home.runtime", { h, m }) : t("home.runtimeMin", { m });
}

export function timeLeftLabel(seconds: number, t: Translate): string {
  const n = Math.max(1, Math.ceil(seconds / 60));
  return n < 60 ? t("home.minLeft", { n }) : t("home.hoursLeft", { h: Math.floor(n / 60), m: n % 60 });
}

export const slotTimes = ({ start, end }: Pick<OnNow, "start" | "end">, locale: Locale): string =>
  timeRange(formatTime(start, locale), formatTime(end, locale), locale);

/** A kind that only a newer service knows counts as a special. */
export const kindLabel = ({ titleKind }: Pick<TitleItem, "titleKind">, t: Translate): string =>
  t(titleKind === "film" || titleKind === "series" ? `home.kind.${titleKind}` : "home.kind.special");

/** Badges beside a title's facts. */
export const badgesOf = ({ rating }: Pick<TitleItem, "rating">): string[] => (rating ? [rating] : []);

type TitleFacts = Pick<TitleItem, "titleKind" | "runtimeMin" | "rating" | "genres">;

export function titleMeta(
  title: TitleFacts,
  genreNames: GenreNames,
  t: Translate,
  withRating = true,
): string {
  const { titleKind, runtimeMin, rating, genres } = title;
  const more =
    titleKind === "film"
      ? [runtimeMin && runtimeLabel(runtimeMin, t), withRating && rating]
      : [genres.map((id) => genreNames[id]).find(Boolean)];
  return [kindLabel(title, t), ...more].filter(Boolean).join(SEPARATOR);
}

/** How far the viewer is; undefined for what was never started. */
export function continueMeta(
  { progress, episode }: Pick<PersonalRowItem, "progress" | "episode">,
  t: Translate,
): string | undefined {
  if (!progress) return undefined;
  const left = timeLeftLabel(progress.durationSec - progress.positionSec, t);
  if (!episode) return left;
  const code = t("home.episodeCode", { s: episode.seasonNumber, e: episode.number });
  return [code, episode.name, left].join(SEPARATOR);
}

export const heroSlideText = (
  { card, genreNames }: Pick<HeroSlide, "card" | "genreNames">,
  t: Translate,
) => ({
  title: card.name,
  meta: titleMeta(card, genreNames, t, false),
  badges: badgesOf(card),
});
