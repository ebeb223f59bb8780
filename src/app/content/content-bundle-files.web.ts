import type { ContentBundle } from "./content-bundle-types";

/** A separate script, fetched in parallel with the first frame. */
export const readPackagedBundle = async (): Promise<ContentBundle> =>
  (await import("./built-in-content")).bundle;
