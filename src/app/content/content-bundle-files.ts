import type { ContentBundle } from "./content-bundle-types";

/** Evaluated on the first call: the device's script is compiled, so its documents cost nothing until then. */
export const readPackagedBundle = async (): Promise<ContentBundle> => require("./built-in-content").bundle;
