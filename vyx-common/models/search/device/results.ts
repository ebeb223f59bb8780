import type { ContentRelease } from "../../content";
import { normaliseQuery } from "../search-query";
import type { SearchGroup, SearchGroupKind, SearchResults } from "../search-records";
import { foldQuery } from "./fold-text";
import { candidates, contextOf, type SearchReader } from "./search-candidates";
import { type FacetFilters, facetsOf, passes } from "./search-facets";

export const SEARCH_PAGE_SIZE = 20;

export interface LocalSearchParams extends SearchReader, FacetFilters {
  query: string;
  /** Offset of the page, in decimal. */
  cursor?: string;
  limit?: number;
}

const offsetOf = (cursor: string | undefined) => Math.max(0, Math.trunc(Number(cursor ?? 0)) || 0);

/** A page of what the held release has for a query, in the shape of the service's response. */
export function searchLocal(release: ContentRelease, params: LocalSearchParams): SearchResults {
  const context = contextOf(release, params);
  const query = normaliseQuery(params.query);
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
    group.items.push(card());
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
