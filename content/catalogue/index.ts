import { FILMS } from "./films";
import type { CatalogueTitle } from "./records";
import { SERIES } from "./series";

/** Series stand first: their seasons and episodes follow the same order. */
export const TITLES: readonly CatalogueTitle[] = [...SERIES, ...FILMS];

export { CHANNELS } from "./channels";
export { GENRES, GENRES_AR_ORDER } from "./genres";
export { PEOPLE } from "./people";
export * from "./records";
export { SHORTS } from "./shorts";
