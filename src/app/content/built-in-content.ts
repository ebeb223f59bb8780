import type { BundleManifest, ContentBundle } from "./content-bundle-types";

/** Stands for no content at all. Where a build has some, the bundler puts it in the place of this module. */
export const bundle: ContentBundle = {
  manifest: { fixture: true } as BundleManifest,
  content: {},
  artwork: {},
};
