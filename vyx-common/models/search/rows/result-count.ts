import { type Locale, plural, type Translate } from "../../../i18n";
import { filtersOn, type SearchFilters } from "../search-filters";

export interface CountLine {
  count: string;
  /** Begins with its own separator. */
  filters?: string;
}

export function countLine(total: number, filters: SearchFilters, locale: Locale, t: Translate): CountLine {
  const on = filtersOn(filters);
  return {
    count: plural("search.resultsCount", total, locale, t),
    ...(on > 0 && { filters: plural("search.filtersOn", on, locale, t) }),
  };
}
