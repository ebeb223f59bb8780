import type { ContentBundle } from "./content-bundle-types";

/** A separate script, fetched in parallel with the first frame. */
export const readPackagedBundle = async (): Promise<ContentBundle> =>
  (await import("../../../.run/content-bundle/index.js")).bundle;
