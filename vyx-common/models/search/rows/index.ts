export * from "../../../unused/search/suggestion-rows";
export * from "./browse-tiles";
export * from "./filter-options";
export * from "./reason-line";
export * from "./recent-searches";
export * from "./result-count";
export * from "./search-row";
export * from "./trending-rows";
