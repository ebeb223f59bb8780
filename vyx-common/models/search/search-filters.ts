export const SEARCH_TYPES = ["all", "series", "film", "special", "live", "kids"] as const;

export interface SearchFilters {
  type: (typeof SEARCH_TYPES)[number];
  /** An original-language code, or "any". */
  lang: string;
}

export const NO_FILTERS: SearchFilters = { type: "all", lang: "any" };

/** How many filters are on. */
export const filtersOn = ({ type, lang }: SearchFilters): number =>
  Number(type !== NO_FILTERS.type) + Number(lang !== NO_FILTERS.lang);
