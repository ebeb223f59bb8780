import { countLabel, type Locale, type Translate } from "../../i18n";
import type { TitlePage } from "../content";

type Season = TitlePage["seasons"][number];

/** The season to show first: the one in which the viewer stopped. */
export function initialSeason({ seasons, resume }: TitlePage): number | undefined {
  const resumed = seasons.find(({ number }) => number === resume?.seasonNumber);
  return (resumed ?? seasons[0])?.number;
}

export const seasonLabel = ({ name, number }: Pick<Season, "name" | "number">, t: Translate): string =>
  name?.trim() ? name : t("title.season", { n: number });

export const seasonNote = (
  { episodeCount }: Pick<Season, "episodeCount">,
  locale: Locale,
  t: Translate,
): string => (episodeCount === undefined ? "" : countLabel("title.episodes", episodeCount, locale, t));
