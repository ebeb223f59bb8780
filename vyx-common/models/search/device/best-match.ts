import { type ContentRelease, type GuideSlot, listedEpisodes, type ReadContext } from "../../content";
import { entryOf } from "../../values";
import type { MatchReason } from "../search-records";
import type { FoldedQuery } from "./fold-text";
import { ARABIC_ARTICLE, highlightOf, type MatchTier, tierOf } from "./match-text";
import { type IndexedTitle, type ReleaseIndex, type SearchText, searchText } from "./release-index";

export const SEARCH_WEIGHTS = {
  name: 100,
  altName: 98,
  episode: 60,
  genre: 50,
  person: 47,
  programme: 45,
  tagline: 30,
  synopsis: 20,
} as const;

/** Characters from which a query also looks into taglines and synopses. */
export const LONG_FIELDS_FROM = 3;

/** A text of a title or channel that the query finds. */
export interface Match {
  text: string;
  tier: MatchTier;
  weight: number;
  field?: MatchReason["field"];
  episode?: MatchReason["episode"];
}

type Found = Match | undefined;

/** The query of one search, and the content to search. */
export interface Matching {
  context: ReadContext;
  query: FoldedQuery;
  index: ReleaseIndex;
}

/** The better of two; the first of equals. */
function better(one: Found, other: Found): Found {
  if (!one || !other) return one ?? other;
  const wins = other.tier > one.tier || (other.tier === one.tier && other.weight > one.weight);
  return wins ? other : one;
}

const lowered = (tier: MatchTier, highest: MatchTier): MatchTier => (tier > highest ? highest : tier);

interface TextRank {
  weight: number;
  /** In the language that isn't the viewer's. */
  otherWeight?: number;
  highest?: MatchTier;
}

/** Matches a text in the viewer's language, and in the other one at a little less. */
export function matchText(
  { context, query }: Matching,
  searched: SearchText | undefined,
  { weight, otherWeight = weight - 1, highest = 3 }: TextRank,
  field?: Match["field"],
): Found {
  if (!searched) return undefined;
  const { text, folded } = searched;
  const { lang } = context.viewer;
  const other = lang === "ar" ? "en" : "ar";
  const tier = lowered(tierOf(folded[lang], query), highest);
  const otherTier = lowered(tierOf(folded[other], query), highest);
  if (otherTier > tier) return { text: text[other], tier: otherTier, weight: otherWeight, field };
  return tier > 0 ? { text: text[lang], tier, weight, field } : undefined;
}

type AliasedKind = keyof ContentRelease["search"];

function beginsWith(alias: string, word: string): boolean {
  const read = alias.replaceAll("ة", "ه");
  return read.startsWith(word) || read.startsWith(ARABIC_ARTICLE + word);
}

/** Aliases decide alone which queries find a name that has them. */
function admits({ context, query }: Matching, kind: AliasedKind, id: string): boolean {
  const aliases = entryOf(context.release.search[kind], id);
  if (!aliases) return true;
  return [aliases.en, aliases.ar].some((listed) =>
    query.words.every((word) => listed.some((alias) => beginsWith(alias, word))),
  );
}

export function matchName(
  matching: Matching,
  [kind, id]: readonly [AliasedKind, string],
  ...text: [text: SearchText | undefined, rank: TextRank, field?: Match["field"]]
): Found {
  const found = matchText(matching, ...text);
  return found && admits(matching, kind, id) ? found : undefined;
}

function matchEpisode(matching: Matching, { episodes }: IndexedTitle): Found {
  let best: Found;
  for (const { name, ...episode } of episodes) {
    const found = matchText(matching, name, EPISODE, "episode");
    if (!found || listedEpisodes(matching.context, [episode.id]).length === 0) continue;
    best = better(best, { ...found, episode });
  }
  return best;
}

/** Caches matches, since many titles share the same genres and people. */
function remembered(match: (id: string) => Found): typeof match {
  const known = new Map<string, Found>();
  return (id) => {
    if (!known.has(id)) known.set(id, match(id));
    return known.get(id);
  };
}

const NAME = { weight: SEARCH_WEIGHTS.name, otherWeight: SEARCH_WEIGHTS.altName };
const EPISODE = { weight: SEARCH_WEIGHTS.episode };
const GENRE = { weight: SEARCH_WEIGHTS.genre };
const PERSON = { weight: SEARCH_WEIGHTS.person };
const PROGRAMME = { weight: SEARCH_WEIGHTS.programme };
/** Neither ever ranks as a name does. */
const TAGLINE = { weight: SEARCH_WEIGHTS.tagline, highest: 1 } as const;
const SYNOPSIS = { weight: SEARCH_WEIGHTS.synopsis, highest: 1 } as const;

/** Returns the best match in a title's name, genres, people, episodes, tagline and synopsis. */
export function titleMatcher(matching: Matching): (indexed: IndexedTitle) => Found {
  const { genres, people } = matching.index;
  const matchGenre = remembered((id) => matchName(matching, ["genres", id], genres.get(id), GENRE, "genre"));
  const matchPerson = remembered((id) => matchName(matching, ["people", id], people.get(id), PERSON));
  const isLong = [...matching.query.text].length >= LONG_FIELDS_FROM;

  return (indexed) => {
    const { id, title, name, tag, syn } = indexed;
    let best = matchName(matching, ["titles", id], name, NAME, "name");
    for (const genre of title.genres) best = better(best, matchGenre(genre));
    for (const person of title.people ?? []) best = better(best, matchPerson(person));
    best = better(best, matchEpisode(matching, indexed));
    if (!isLong) return best;
    best = better(best, matchText(matching, tag, TAGLINE, "tagline"));
    return better(best, matchText(matching, syn, SYNOPSIS, "synopsis"));
  };
}

export const matchChannel = (matching: Matching, id: string, slot: GuideSlot | undefined): Found =>
  better(
    matchText(matching, matching.index.channels.get(id), NAME, "name"),
    slot && matchText(matching, searchText(slot.name), PROGRAMME, "programme"),
  );

export function reasonOf({ field, text, episode }: Match, query: FoldedQuery): MatchReason | undefined {
  const highlight = field && highlightOf(text, query);
  return highlight && { field, text, highlight, ...(episode && { episode }) };
}
