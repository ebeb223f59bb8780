import type { ChannelItem, TitleItem } from "../content/content-reads";

/** A span of a text in UTF-16 code units; `end` lies outside it. */
export interface Highlight {
  start: number;
  end: number;
}

/** Why a card matched: the whole text of the field that did, in the language in which it did. */
export interface MatchReason {
  field: "name" | "episode" | "genre" | "tagline" | "synopsis" | "programme";
  text: string;
  highlight: Highlight;
  episode?: { id: string; seasonNumber: number; number: number };
}

export type SearchCard = (TitleItem | ChannelItem) & {
  originalLanguage?: string;
  matchReason?: MatchReason;
};

export type SearchGroupKind = "series" | "film" | "special" | "live";
export type SearchFacetType = SearchGroupKind | "kids";

export interface SearchGroup {
  kind: SearchGroupKind;
  /** Results of this kind over all pages. */
  total: number;
  items: readonly SearchCard[];
}

export interface FacetValue<Value = string> {
  value: Value;
  count: number;
}

export interface SearchFacets {
  type: readonly FacetValue<SearchFacetType>[];
  genre: readonly (FacetValue & { name: string })[];
  year: readonly FacetValue<number>[];
  originalLanguage: readonly FacetValue[];
}

/** One page of results, alike from the service and from the device. */
export interface SearchResults {
  query: string;
  total: number;
  groups: readonly SearchGroup[];
  facets: SearchFacets;
  nextCursor?: string;
}

export interface SearchSuggestion {
  kind: "title" | "channel" | "genre";
  id: string;
  titleKind?: TitleItem["titleKind"];
  text: string;
  highlight: Highlight;
}

export interface SearchSuggestions {
  query: string;
  items: readonly SearchSuggestion[];
}

export interface TrendingList {
  market: string;
  marketName: string;
  items: readonly ((TitleItem | ChannelItem) & { rank: number })[];
}
