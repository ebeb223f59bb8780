import { readPackagedBundle } from "./content-bundle-files";
import type { ContentBundle } from "./content-bundle-types";

export type * from "./content-bundle-types";

/** The content that the application was built with; nothing until `loadContentBundle` has settled. */
export let contentBundle: ContentBundle | undefined;

let loading: Promise<void> | undefined;

/**
 * Takes the packaged content in. It is kept out of the first script, which would otherwise have to be read
 * through before anything is drawn. A build without content settles too: its readers then hold nothing.
 */
export function loadContentBundle(): Promise<void> {
  loading ??= readPackagedBundle().then(
    (bundle) => {
      contentBundle = bundle;
    },
    () => undefined,
  );
  return loading;
}
