import {
  type ContentRelease,
  entryOf,
  type GuideSlot,
  type LocalText,
  listedEpisodes,
  type ReadContext,
  type ReleaseChannel,
  type ReleaseTitle,
} from "../content";
import { type FoldedQuery, foldText } from "./fold-text";
import { ARABIC_ARTICLE, highlightOf, type MatchTier, tierOf } from "./match-text";
import type { Fold } from "./release-folds";
import type { MatchReason } from "./search-records";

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

/** One searchable text of a title or channel. */
export interface MatchOption {
  text: string;
  weight: number;
  field?: MatchReason["field"];
  /** A tagline or synopsis, which never ranks as a name does. */
  long?: boolean;
  episode?: MatchReason["episode"];
}

type Extra = Omit<MatchOption, "text" | "weight">;

/** A text in the viewer's language, and in the other one at a little less. */
export function both(
  { viewer }: ReadContext,
  text: LocalText | undefined,
  weight: number,
  extra: Extra = {},
  otherWeight = weight - 1,
): MatchOption[] {
  if (!text) return [];
  const other = viewer.lang === "ar" ? "en" : "ar";
  return [
    { ...extra, text: text[viewer.lang], weight },
    { ...extra, text: text[other], weight: otherWeight },
  ];
}

type AliasedKind = keyof ContentRelease["search"];

/** Aliases decide alone which queries find a name that has them. */
function admits({ release }: ReadContext, kind: AliasedKind, id: string, { words }: FoldedQuery): boolean {
  const aliases = entryOf(release.search[kind], id);
  if (!aliases) return true;
  return [aliases.en, aliases.ar].some((listed) => {
    const read = listed.map((alias) => alias.replaceAll("ة", "ه"));
    return words.every((word) =>
      read.some((alias) => alias.startsWith(word) || alias.startsWith(ARABIC_ARTICLE + word)),
    );
  });
}

export function named(
  context: ReadContext,
  query: FoldedQuery,
  [kind, id]: readonly [AliasedKind, string],
  ...option: [text: LocalText | undefined, weight: number, extra?: Extra, otherWeight?: number]
): MatchOption[] {
  return admits(context, kind, id, query) ? both(context, ...option) : [];
}

function episodeOptions(context: ReadContext, titleId: string): MatchOption[] {
  const { series, episodes } = context.release;
  return (entryOf(series, titleId)?.seasons ?? []).flatMap((season) =>
    listedEpisodes(context, season.eps).flatMap((id) => {
      const episode = entryOf(episodes, id);
      return both(context, episode?.name, SEARCH_WEIGHTS.episode, {
        field: "episode",
        episode: { id, seasonNumber: season.num, number: episode?.num ?? 0 },
      });
    }),
  );
}

export function titleOptions(
  context: ReadContext,
  query: FoldedQuery,
  id: string,
  title: ReleaseTitle,
): MatchOption[] {
  const { genres, people } = context.release;
  const { name, altName, genre, person, tagline, synopsis } = SEARCH_WEIGHTS;
  const long = [...query.text].length >= LONG_FIELDS_FROM;
  return [
    ...named(context, query, ["titles", id], title.name, name, { field: "name" }, altName),
    ...title.genres.flatMap((genreId) =>
      named(context, query, ["genres", genreId], entryOf(genres, genreId)?.name, genre, { field: "genre" }),
    ),
    ...(title.people ?? []).flatMap((personId) =>
      named(context, query, ["people", personId], entryOf(people, personId)?.name, person),
    ),
    ...episodeOptions(context, id),
    ...(long ? both(context, title.tag, tagline, { field: "tagline", long }) : []),
    ...(long ? both(context, title.syn, synopsis, { field: "synopsis", long }) : []),
  ];
}

export const channelOptions = (
  context: ReadContext,
  channel: ReleaseChannel,
  slot: GuideSlot | undefined,
): MatchOption[] => [
  ...both(context, channel.name, SEARCH_WEIGHTS.name, { field: "name" }, SEARCH_WEIGHTS.altName),
  ...both(context, slot?.name, SEARCH_WEIGHTS.programme, { field: "programme" }),
];

export interface BestOption {
  option: MatchOption;
  tier: MatchTier;
}

export function bestOf(
  options: readonly MatchOption[],
  query: FoldedQuery,
  fold: Fold = foldText,
): BestOption | undefined {
  let best: BestOption | undefined;
  for (const option of options) {
    const found = tierOf(fold(option.text), query);
    const tier = option.long && found > 1 ? 1 : found;
    if (tier === 0) continue;
    const better = !best || tier > best.tier || (tier === best.tier && option.weight > best.option.weight);
    if (better) best = { option, tier };
  }
  return best;
}

export function reasonOf({ option }: BestOption, query: FoldedQuery): MatchReason | undefined {
  const { field, text, episode } = option;
  const highlight = field && highlightOf(text, query);
  return highlight && { field, text, highlight, ...(episode && { episode }) };
}
