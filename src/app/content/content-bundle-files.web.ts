import type { ContentBundle } from "./content-bundle-types";

/** A script of its own, fetched beside the first frame. */
export const readPackagedBundle = async (): Promise<ContentBundle> =>
  (await import("../../../.run/content-bundle/index.js")).bundle;
