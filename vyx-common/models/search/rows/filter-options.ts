import { brandProfile } from "../../../brand";
import { isTextKey, type Translate } from "../../../i18n";
import { SEARCH_TYPES, type SearchFilters } from "../search-filters";
import type { SearchFacets } from "../search-records";

export interface FilterOption<Value extends string = string> {
  value: Value;
  label: string;
  testID: string;
}

/** Specials are offered only where there are some. */
export function typeOptions(
  facets: Pick<SearchFacets, "type"> | undefined,
  filters: Pick<SearchFilters, "type">,
  t: Translate,
): FilterOption<SearchFilters["type"]>[] {
  const hasSpecials = facets?.type.some(({ value, count }) => value === "special" && count > 0);
  return SEARCH_TYPES.filter((type) => type !== "special" || hasSpecials || filters.type === type).map(
    (value) => ({ value, label: t(`search.type.${value}`), testID: `filter-type-${value}` }),
  );
}

/** These stand first whatever the language on screen. */
const FIRST_LANGUAGES = ["ar", "en"];

function languageName(code: string, t: Translate): string {
  const key = `title.lang.${code.toLowerCase()}`;
  return isTextKey(key) ? t(key) : code.toUpperCase();
}

export function langOptions(
  facets: Pick<SearchFacets, "originalLanguage"> | undefined,
  { lang }: Pick<SearchFilters, "lang">,
  t: Translate,
): FilterOption[] {
  const found = facets?.originalLanguage.map(({ value }) => String(value)) ?? [];
  const codes = new Set([...FIRST_LANGUAGES, ...brandProfile().languages, ...found, lang]);
  codes.delete("any");
  return [
    { value: "any", label: t("search.lang.any"), testID: "filter-lang-any" },
    ...[...codes].map((value) => ({ value, label: languageName(value, t), testID: `filter-lang-${value}` })),
  ];
}
