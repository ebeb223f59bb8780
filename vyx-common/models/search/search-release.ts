import {
  type ContentRelease,
  channelFor,
  entryOf,
  type ReadContext,
  sectionsFor,
  titleCard,
  titleVisible,
} from "../content";
import { foldQuery } from "./fold-text";
import { bestOf, both, type MatchOption, named, SEARCH_WEIGHTS } from "./match-options";
import { highlightOf } from "./match-text";
import { folder } from "./release-folds";
import { candidates, contextOf, type SearchReader } from "./search-candidates";
import { type FacetFilters, facetsOf, passes } from "./search-facets";
import type {
  SearchGroup,
  SearchGroupKind,
  SearchResults,
  SearchSuggestion,
  SearchSuggestions,
  TrendingList,
} from "./search-records";

export const SEARCH_PAGE_SIZE = 20;
export const SUGGESTIONS_MAX = 8;
export const TRENDING_MAX = 10;

const collapsed = (query: string) => query.trim().replace(/\s+/g, " ");

export interface LocalSearchParams extends SearchReader, FacetFilters {
  query: string;
  /** Offset of the page, in decimal. */
  cursor?: string;
  limit?: number;
}

const offsetOf = (cursor: string | undefined) => Math.max(0, Math.trunc(Number(cursor ?? 0)) || 0);

/** A page of what the held release has for a query, in the shape of the service's answer. */
export function searchLocal(release: ContentRelease, params: LocalSearchParams): SearchResults {
  const context = contextOf(release, params);
  const query = collapsed(params.query);
  const folded = foldQuery(query);
  const found = folded.text ? candidates(context, folded) : [];
  const kept = found.filter((candidate) => passes(candidate, params));

  const totals = new Map<SearchGroupKind, number>();
  for (const { group } of kept) totals.set(group, (totals.get(group) ?? 0) + 1);

  const offset = offsetOf(params.cursor);
  const end = offset + (params.limit ?? SEARCH_PAGE_SIZE);
  const groups = new Map<SearchGroupKind, SearchGroup & { items: SearchGroup["items"][number][] }>();
  for (const { group: kind, card } of kept.slice(offset, end)) {
    const group = groups.get(kind) ?? { kind, total: totals.get(kind) ?? 0, items: [] };
    group.items.push(card);
    groups.set(kind, group);
  }
  return {
    query,
    total: kept.length,
    groups: [...groups.values()],
    facets: facetsOf(context, found, params),
    ...(end < kept.length && { nextCursor: String(end) }),
  };
}

/** A name that may be suggested, with what decides its place among equals. */
interface Offer extends Omit<SearchSuggestion, "text" | "highlight"> {
  options: readonly MatchOption[];
  year: number;
}

const KIND_ORDER = ["title", "channel", "genre"] as const;

export interface SuggestParams extends SearchReader {
  query: string;
  max?: number;
}

/** Names of titles, channels and genres for what is being typed. */
export function suggestLocal(release: ContentRelease, params: SuggestParams): SearchSuggestions {
  const context = contextOf(release, params);
  const query = collapsed(params.query);
  const folded = foldQuery(query);
  if (!folded.text) return { query, items: [] };

  const offers: Offer[] = [];
  const genres = new Set<string>();
  for (const [id, title] of Object.entries(release.titles)) {
    if (!titleVisible(context, id)) continue;
    for (const genre of title.genres) genres.add(genre);
    const options = named(context, folded, ["titles", id], title.name, SEARCH_WEIGHTS.name);
    offers.push({ kind: "title", id, titleKind: title.kind, options, year: title.year ?? 0 });
  }
  for (const [id, channel] of Object.entries(release.channels)) {
    if (!channelFor(context, id, channel)) continue;
    offers.push({ kind: "channel", id, options: both(context, channel.name, SEARCH_WEIGHTS.name), year: 0 });
  }
  for (const id of genres) {
    const name = entryOf(release.genres, id)?.name;
    const options = named(context, folded, ["genres", id], name, SEARCH_WEIGHTS.name);
    offers.push({ kind: "genre", id, options, year: 0 });
  }

  const fold = folder(release);
  const items = offers
    .flatMap(({ options, year, ...offer }) => {
      const best = bestOf(options, folded, fold);
      const highlight = best && highlightOf(best.option.text, folded);
      if (!highlight) return [];
      return [{ tier: best.tier, year, item: { ...offer, text: best.option.text, highlight } }];
    })
    .sort(
      (a, b) =>
        b.tier - a.tier ||
        KIND_ORDER.indexOf(a.item.kind) - KIND_ORDER.indexOf(b.item.kind) ||
        b.year - a.year,
    )
    .slice(0, params.max ?? SUGGESTIONS_MAX)
    .map(({ item }) => item);
  return { query, items };
}

function chartIds(context: ReadContext): readonly string[] {
  for (const section of sectionsFor(context, "home") ?? []) {
    if (section.personal || section.type !== "top10" || section.of !== "title") continue;
    return (context.viewer.lang === "ar" && section.itemsAr) || section.items;
  }
  return [];
}

/** The home's top ten, filled up with the newest titles. */
export function trendingLocal(release: ContentRelease, reader: SearchReader): TrendingList {
  const context = contextOf(release, reader);
  const yearOf = (id: string) => entryOf(release.titles, id)?.year ?? 0;
  const newest = Object.keys(release.titles).sort((a, b) => yearOf(b) - yearOf(a));
  const items = [...new Set([...chartIds(context), ...newest])]
    .filter((id) => titleVisible(context, id))
    .slice(0, TRENDING_MAX)
    .flatMap((id, index) => {
      const title = entryOf(release.titles, id);
      return title ? [{ ...titleCard(context, id, title), rank: index + 1 }] : [];
    });
  return { market: "", marketName: "", items };
}
