import { localised, type ReadContext } from "../../content";
import { entryOf } from "../../values";
import type { FacetValue, SearchFacets, SearchFacetType } from "../search-records";
import type { SearchCandidate } from "./search-candidates";

export const FACET_TYPE_ORDER = ["series", "film", "special", "live", "kids"] as const;

export interface FacetFilters {
  type?: string;
  genre?: string;
  year?: number;
  lang?: string;
}

type Facet = keyof FacetFilters;

const typesOf = ({ group, kidsSafe }: SearchCandidate): SearchFacetType[] =>
  kidsSafe ? [group, "kids"] : [group];

const VALUES: { [Name in Facet]: (candidate: SearchCandidate) => readonly (string | number)[] } = {
  type: typesOf,
  genre: ({ genres }) => genres,
  year: ({ titleYear }) => (titleYear === undefined ? [] : [titleYear]),
  lang: ({ originalLanguage }) => (originalLanguage === undefined ? [] : [originalLanguage]),
};

const FACETS = Object.keys(VALUES) as Facet[];

/** Whether a candidate passes every filter that is set, but for one that a facet leaves out. */
export const passes = (candidate: SearchCandidate, filters: FacetFilters, leftOut?: Facet): boolean =>
  FACETS.every((facet) => {
    const wanted = filters[facet];
    return wanted === undefined || facet === leftOut || VALUES[facet](candidate).includes(wanted);
  });

function counts<Value extends string | number>(
  found: readonly SearchCandidate[],
  filters: FacetFilters,
  facet: Facet,
): FacetValue<Value>[] {
  const byValue = new Map<Value, number>();
  for (const candidate of found) {
    if (!passes(candidate, filters, facet)) continue;
    for (const value of new Set(VALUES[facet](candidate) as readonly Value[])) {
      byValue.set(value, (byValue.get(value) ?? 0) + 1);
    }
  }
  return [...byValue].map(([value, count]) => ({ value, count }));
}

const mostFirst = (a: FacetValue, b: FacetValue) => b.count - a.count || a.value.localeCompare(b.value);

/** Counts for each filter's values, with the other filters applied. */
export function facetsOf(
  context: ReadContext,
  found: readonly SearchCandidate[],
  filters: FacetFilters,
): SearchFacets {
  const genreName = (id: string) => {
    const genre = entryOf(context.release.genres, id);
    return genre ? localised(context, genre.name) : id;
  };
  return {
    type: counts<SearchFacetType>(found, filters, "type").sort(
      (a, b) => FACET_TYPE_ORDER.indexOf(a.value) - FACET_TYPE_ORDER.indexOf(b.value),
    ),
    genre: counts<string>(found, filters, "genre")
      .sort(mostFirst)
      .map((entry) => ({ ...entry, name: genreName(entry.value) })),
    year: counts<number>(found, filters, "year").sort((a, b) => b.value - a.value),
    originalLanguage: counts<string>(found, filters, "lang").sort(mostFirst),
  };
}
