import { type ContentRelease, channelFor, titleVisible } from "../../content";
import { normaliseQuery } from "../search-query";
import type { SearchSuggestion, SearchSuggestions } from "../search-records";
import { type Match, matchName, matchText, SEARCH_WEIGHTS } from "./best-match";
import { foldQuery } from "./fold-text";
import { highlightOf } from "./match-text";
import { indexOf } from "./release-index";
import { contextOf, type SearchReader } from "./search-candidates";

export const SUGGESTIONS_MAX = 8;

const NAME = { weight: SEARCH_WEIGHTS.name };
const KIND_ORDER = ["title", "channel", "genre"] as const;

/** A name that the query finds, with what decides its place among equals. */
interface Offer extends Omit<SearchSuggestion, "text" | "highlight"> {
  match: Match;
  year: number;
}

const byRank = (a: Offer, b: Offer) =>
  b.match.tier - a.match.tier || KIND_ORDER.indexOf(a.kind) - KIND_ORDER.indexOf(b.kind) || b.year - a.year;

export interface SuggestParams extends SearchReader {
  query: string;
  max?: number;
}

/** Names of titles, channels and genres for what is being typed. */
export function suggestLocal(release: ContentRelease, params: SuggestParams): SearchSuggestions {
  const context = contextOf(release, params);
  const query = normaliseQuery(params.query);
  const folded = foldQuery(query);
  if (!folded.text) return { query, items: [] };

  const index = indexOf(release);
  const matching = { context, query: folded, index };
  const offers: Offer[] = [];
  const genres = new Set<string>();
  for (const { id, title, name } of index.titles) {
    if (!titleVisible(context, id)) continue;
    for (const genre of title.genres) genres.add(genre);
    const match = matchName(matching, ["titles", id], name, NAME);
    if (match) offers.push({ kind: "title", id, titleKind: title.kind, match, year: title.year ?? 0 });
  }
  for (const [id, channel] of Object.entries(release.channels)) {
    const match = channelFor(context, id, channel) && matchText(matching, index.channels.get(id), NAME);
    if (match) offers.push({ kind: "channel", id, match, year: 0 });
  }
  for (const id of genres) {
    const match = matchName(matching, ["genres", id], index.genres.get(id), NAME);
    if (match) offers.push({ kind: "genre", id, match, year: 0 });
  }

  const items = offers
    .sort(byRank)
    .slice(0, params.max ?? SUGGESTIONS_MAX)
    .flatMap(({ match, year: _year, ...offer }) => {
      const highlight = highlightOf(match.text, folded);
      return highlight ? [{ ...offer, text: match.text, highlight }] : [];
    });
  return { query, items };
}
