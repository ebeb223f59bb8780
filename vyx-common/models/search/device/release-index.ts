import { type ContentRelease, entryOf, type LocalText, type ReleaseTitle } from "../../content";
import { foldText } from "./fold-text";

/** Releases with at least this many entries are indexed once instead of at each search. */
export const SEARCH_INDEX_FROM = 500;

/** A text beside what it is compared as. */
export interface SearchText {
  text: LocalText;
  folded: LocalText;
}

interface IndexedEpisode {
  id: string;
  seasonNumber: number;
  number: number;
  name: SearchText;
}

export interface IndexedTitle {
  id: string;
  title: ReleaseTitle;
  name: SearchText;
  tag?: SearchText;
  syn?: SearchText;
  episodes: readonly IndexedEpisode[];
}

type Names = ReadonlyMap<string, SearchText>;

/** All that a search looks into, folded. Looking it up by id at each search would take longer than the search. */
export interface ReleaseIndex {
  titles: readonly IndexedTitle[];
  people: Names;
  genres: Names;
  channels: Names;
}

export const searchText = (text: LocalText): SearchText => ({
  text,
  folded: { en: foldText(text.en), ar: foldText(text.ar) },
});

const namesOf = (records: Readonly<Record<string, { name: LocalText }>>): Names =>
  new Map(Object.entries(records).map(([id, { name }]) => [id, searchText(name)]));

const NO_EPISODES: readonly IndexedEpisode[] = [];

function episodesOf({ series, episodes }: ContentRelease, titleId: string): readonly IndexedEpisode[] {
  const seasons = entryOf(series, titleId)?.seasons;
  if (!seasons) return NO_EPISODES;
  return seasons.flatMap(({ num: seasonNumber, eps }) =>
    eps.flatMap((id) => {
      const episode = entryOf(episodes, id);
      return episode ? [{ id, seasonNumber, number: episode.num, name: searchText(episode.name) }] : [];
    }),
  );
}

const createIndex = (release: ContentRelease): ReleaseIndex => ({
  titles: Object.entries(release.titles).map(([id, title]) => ({
    id,
    title,
    name: searchText(title.name),
    tag: title.tag && searchText(title.tag),
    syn: title.syn && searchText(title.syn),
    episodes: episodesOf(release, id),
  })),
  people: namesOf(release.people),
  genres: namesOf(release.genres),
  channels: namesOf(release.channels),
});

const indexes = new WeakMap<ContentRelease, ReleaseIndex>();

const countOf = (entries: object) => Object.keys(entries).length;

export const searchSize = ({ titles, episodes, channels }: ContentRelease): number =>
  countOf(titles) + countOf(episodes) + countOf(channels);

/** Indexes a large release ahead of its first search; false for one that is small enough to do without. */
export function prepareSearch(release: ContentRelease): boolean {
  if (indexes.has(release)) return true;
  if (searchSize(release) < SEARCH_INDEX_FROM) return false;
  indexes.set(release, createIndex(release));
  return true;
}

/** The index for one search. */
export function indexOf(release: ContentRelease): ReleaseIndex {
  prepareSearch(release);
  return indexes.get(release) ?? createIndex(release);
}
