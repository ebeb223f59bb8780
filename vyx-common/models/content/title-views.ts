import { entryOf } from "../values";
import { artworkFor } from "./artwork-images";
import { titleCard } from "./cards";
import { localised, present, type ReadContext } from "./read-context";
import type { ReleaseSeason, ReleaseTitle } from "./release";
import type { EpisodeEntry, RelatedList, SeasonPage, TitlePage } from "./title-records";
import { listedEpisodes, titleVisible } from "./visibility";

export const RELATED_MAX_TITLES = 20;

const visibleTitle = (context: ReadContext, titleId: string): ReleaseTitle | undefined =>
  titleVisible(context, titleId) ? entryOf(context.release.titles, titleId) : undefined;

const seasonsOf = ({ release }: ReadContext, titleId: string): readonly ReleaseSeason[] =>
  entryOf(release.series, titleId)?.seasons ?? [];

const seasonRef = (context: ReadContext, { id, num, name }: ReleaseSeason) => ({
  id,
  number: num,
  name: localised(context, name),
});

export function titleView(context: ReadContext, titleId: string): TitlePage | undefined {
  const title = visibleTitle(context, titleId);
  if (!title) return undefined;
  return {
    ...titleCard(context, titleId, title),
    genreNames: title.genres.map((id) => {
      const genre = entryOf(context.release.genres, id);
      return genre ? localised(context, genre.name) : id;
    }),
    languages: [...(title.langs ?? [])],
    subtitles: [...(title.subs ?? [])],
    audioTracks: [...(title.audio ?? [])],
    ...present({ availableUntil: title.until }),
    seasons: seasonsOf(context, titleId).map((season) => ({
      ...seasonRef(context, season),
      episodeCount: listedEpisodes(context, season.eps).length,
    })),
  };
}

function episodeEntry(context: ReadContext, id: string): EpisodeEntry | undefined {
  const episode = entryOf(context.release.episodes, id);
  return (
    episode && {
      id,
      number: episode.num,
      name: localised(context, episode.name),
      ...present({ synopsis: localised(context, episode.syn) || undefined }),
      durationSec: episode.sec,
      artwork: artworkFor(context, episode.art, ["still16x9"]),
      available: true,
      ...present({ creditsStart: episode.stream?.credits }),
      state: "unwatched",
    }
  );
}

export function seasonView(
  context: ReadContext,
  titleId: string,
  seasonNumber: number,
): SeasonPage | undefined {
  if (!titleVisible(context, titleId)) return undefined;
  const season = seasonsOf(context, titleId).find(({ num }) => num === seasonNumber);
  return (
    season && {
      titleId,
      season: seasonRef(context, season),
      episodes: listedEpisodes(context, season.eps).flatMap((id) => episodeEntry(context, id) ?? []),
    }
  );
}

/** Titles that share a genre: those that share most first, newer ones before older ones. */
export function relatedView(context: ReadContext, titleId: string): RelatedList | undefined {
  const asked = visibleTitle(context, titleId);
  if (!asked) return undefined;
  const genres = new Set(asked.genres);
  const related = Object.entries(context.release.titles)
    .map(([id, title]) => ({ id, title, shared: title.genres.filter((genre) => genres.has(genre)).length }))
    .filter(({ id, shared }) => shared > 0 && id !== titleId && titleVisible(context, id))
    .sort((one, other) => other.shared - one.shared || (other.title.year ?? 0) - (one.title.year ?? 0));
  return {
    titleId,
    items: related.slice(0, RELATED_MAX_TITLES).map(({ id, title }) => titleCard(context, id, title)),
  };
}
