export { type FoldedQuery, foldChar, foldMapped, foldQuery, foldText } from "./fold-text";
export * from "./local-search";
export { LONG_FIELDS_FROM, SEARCH_WEIGHTS } from "./match-options";
export { highlightOf, tierOf } from "./match-text";
export { prepareSearch, SEARCH_INDEX_FROM, searchSize } from "./release-folds";
export { FACET_TYPE_ORDER } from "./search-facets";
export * from "./search-filters";
export * from "./search-records";
export * from "./search-release";
