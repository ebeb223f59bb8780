import type { Translate } from "vyx-common/i18n";
import type { CardItem } from "vyx-common/models/home";
import { type BrowseTile, type QueryMode, queryMode, type SearchResults } from "vyx-common/models/search";
import { groupsOf, type SearchRow } from "../app-rows";

/** Columns of the results. */
export const SEARCH_COLUMNS = 5;

export const cellOf = (index: number, columns: number = SEARCH_COLUMNS) => ({
  row: Math.floor(index / columns),
  col: index % columns,
});

export interface SearchGrid {
  mode: QueryMode;
  items: readonly CardItem[];
  columns: number;
  /** Results over all pages. */
  total: number;
}

export const resultCard = ({ id, title, meta, label, target, image, logo, live }: SearchRow): CardItem => ({
  id,
  title,
  meta,
  label,
  target,
  ...(image && { image }),
  ...(logo && { logo }),
  ...(live && { live }),
});

/** Results as one list of cards, group after group. */
export const resultCards = (results: SearchResults, t: Translate): CardItem[] =>
  groupsOf(results, t).flatMap(({ rows }) => rows.map(resultCard));

export function searchGrid(
  query: string,
  results: SearchResults | undefined,
  t: Translate,
  columns: number = SEARCH_COLUMNS,
): SearchGrid {
  const mode = queryMode(query);
  if (mode !== "results" || !results) return { mode, items: [], columns, total: 0 };
  return { mode, items: resultCards(results, t), columns, total: results.total };
}

export const genreTiles = (tiles: readonly BrowseTile[]): BrowseTile[] =>
  tiles.filter(({ query }) => query !== undefined);
