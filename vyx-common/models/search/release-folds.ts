import type { ContentRelease, LocalText } from "../content";
import { foldText } from "./fold-text";

/** Releases with at least this many entries are folded once instead of at each search. */
export const SEARCH_INDEX_FROM = 500;

export type Fold = (text: string) => string;

const folds = new WeakMap<ContentRelease, Map<string, string>>();

const countOf = (entries: object) => Object.keys(entries).length;

export const searchSize = ({ titles, episodes, channels }: ContentRelease): number =>
  countOf(titles) + countOf(episodes) + countOf(channels);

function* textsOf(release: ContentRelease): Generator<LocalText | undefined> {
  for (const { name, tag, syn } of Object.values(release.titles)) yield* [name, tag, syn];
  for (const named of [release.episodes, release.channels, release.people, release.genres]) {
    for (const { name } of Object.values(named)) yield name;
  }
  for (const slots of Object.values(release.guide.channels)) for (const { name } of slots) yield name;
}

const remembering =
  (known: Map<string, string>): Fold =>
  (text) => {
    const folded = known.get(text) ?? foldText(text);
    known.set(text, folded);
    return folded;
  };

/** Folds a large release ahead of its first search; false for one that is small enough to fold as it is searched. */
export function prepareSearch(release: ContentRelease): boolean {
  if (folds.has(release)) return true;
  if (searchSize(release) < SEARCH_INDEX_FROM) return false;
  const known = new Map<string, string>();
  const fold = remembering(known);
  for (const text of textsOf(release)) {
    if (!text) continue;
    fold(text.en);
    fold(text.ar);
  }
  folds.set(release, known);
  return true;
}

/** The fold of one search. */
export function folder(release: ContentRelease): Fold {
  prepareSearch(release);
  return remembering(folds.get(release) ?? new Map());
}
