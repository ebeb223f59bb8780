import { channelItemRule, titleItemRule } from "../content/screen-records";
import { both, byKind, list, number, oneOf, orElse, type Rule, record, text, type ValueOf } from "../values";

/** A span of a text in UTF-16 code units; `end` lies outside it. */
const highlight = record({ start: number, end: number });
export interface Highlight extends ValueOf<typeof highlight> {}

/** Why a card matched: the whole text of the field that did, in the language in which it did. */
const matchReason = record(
  { field: oneOf(["name", "episode", "genre", "tagline", "synopsis", "programme"]), text, highlight },
  { episode: record({ id: text, seasonNumber: number, number }) },
);
export interface MatchReason extends ValueOf<typeof matchReason> {}

const card = byKind({ title: titleItemRule, channel: channelItemRule });

const searchCard = both(card, record({}, { originalLanguage: text, matchReason }));
export type SearchCard = ValueOf<typeof searchCard>;

const groupKind = oneOf(["series", "film", "special", "live"]);
export type SearchGroupKind = ValueOf<typeof groupKind>;
export type SearchFacetType = SearchGroupKind | "kids";

const searchGroup = record({
  kind: groupKind,
  /** Results of this kind over all pages. */
  total: number,
  items: list(searchCard),
});
export interface SearchGroup extends ValueOf<typeof searchGroup> {}

export interface FacetValue<Value = string> {
  value: Value;
  count: number;
}

const facet = <Value>(value: Rule<Value>) =>
  orElse(list(record({ value, count: number }, { name: text })), []);
const searchFacets = record(
  {},
  { type: facet(text), genre: facet(text), year: facet(number), originalLanguage: facet(text) },
);
export interface SearchFacets extends ValueOf<typeof searchFacets> {}

/** One page of results, alike from the service and from the device. */
export const searchResultsRule = record(
  { total: number, groups: list(searchGroup) },
  {
    query: orElse(text, ""),
    facets: orElse(searchFacets, { type: [], genre: [], year: [], originalLanguage: [] }),
    nextCursor: text,
  },
);
export interface SearchResults extends ValueOf<typeof searchResultsRule> {}

const searchSuggestion = record(
  { kind: oneOf(["title", "channel", "genre"]), id: text, text },
  { titleKind: text, highlight },
);
export interface SearchSuggestion extends ValueOf<typeof searchSuggestion> {}

export const searchSuggestionsRule = record({ items: list(searchSuggestion) }, { query: text });
export interface SearchSuggestions extends ValueOf<typeof searchSuggestionsRule> {}

export const trendingListRule = record(
  { items: list(both(card, record({}, { rank: number }))) },
  { market: text, marketName: text },
);
export interface TrendingList extends ValueOf<typeof trendingListRule> {}
