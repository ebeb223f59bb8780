import type { ContentRelease, LocalText, ReleaseTitle } from "../../content";
import { entryOf } from "../../values";
import { foldText } from "./fold-text";

/** Releases with at least this many entries are indexed ahead of the first search instead of at it. */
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

/** Pauses after each text, so that whoever lets it run can stop there. */
type Steps<Result> = Generator<void, Result>;

function* namesOf(records: Readonly<Record<string, { name: LocalText }>>): Steps<Names> {
  const names = new Map<string, SearchText>();
  for (const [id, { name }] of Object.entries(records)) {
    names.set(id, searchText(name));
    yield;
  }
  return names;
}

const NO_EPISODES: readonly IndexedEpisode[] = [];

function* episodesOf({ series, episodes }: ContentRelease, titleId: string): Steps<typeof NO_EPISODES> {
  const seasons = entryOf(series, titleId)?.seasons;
  if (!seasons) return NO_EPISODES;
  const indexed: IndexedEpisode[] = [];
  for (const { num: seasonNumber, eps } of seasons) {
    for (const id of eps) {
      const episode = entryOf(episodes, id);
      if (!episode) continue;
      indexed.push({ id, seasonNumber, number: episode.num, name: searchText(episode.name) });
      yield;
    }
  }
  return indexed;
}

function* createIndex(release: ContentRelease): Steps<ReleaseIndex> {
  const titles: IndexedTitle[] = [];
  for (const [id, title] of Object.entries(release.titles)) {
    titles.push({
      id,
      title,
      name: searchText(title.name),
      tag: title.tag && searchText(title.tag),
      syn: title.syn && searchText(title.syn),
      episodes: yield* episodesOf(release, id),
    });
    yield;
  }
  return {
    titles,
    people: yield* namesOf(release.people),
    genres: yield* namesOf(release.genres),
    channels: yield* namesOf(release.channels),
  };
}

const indexes = new WeakMap<ContentRelease, ReleaseIndex>();
const unfinished = new WeakMap<ContentRelease, Steps<ReleaseIndex>>();

const countOf = (entries: object) => Object.keys(entries).length;

export const searchSize = ({ titles, episodes, channels }: ContentRelease): number =>
  countOf(titles) + countOf(episodes) + countOf(channels);

function finish(steps: Steps<ReleaseIndex>, isInterrupted = () => false): ReleaseIndex | undefined {
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
    if (isInterrupted()) return undefined;
  }
}

const isSmall = (release: ContentRelease) =>
  !unfinished.has(release) && searchSize(release) < SEARCH_INDEX_FROM;

/** Whether a search of the release can begin at once. */
export const isPrepared = (release: ContentRelease): boolean => indexes.has(release) || isSmall(release);

/**
 * Indexes a large release ahead of its first search, and goes on at the next call if it is interrupted. False for one
 * that is small enough to do without.
 */
export function prepareSearch(release: ContentRelease, isInterrupted?: () => boolean): boolean {
  if (isSmall(release)) return false;
  if (indexes.has(release)) return true;
  const steps = unfinished.get(release) ?? createIndex(release);
  unfinished.set(release, steps);
  const index = finish(steps, isInterrupted);
  if (index) indexes.set(release, index);
  return true;
}

export function indexOf(release: ContentRelease): ReleaseIndex {
  prepareSearch(release);
  const index = indexes.get(release) ?? (finish(createIndex(release)) as ReleaseIndex);
  indexes.set(release, index);
  return index;
}
