/*
 * Gathers platform functions, an opened folder and two storage-backed objects in one object on
 * globalThis, where a script run in the page can reach them. Importing the module is enough, since
 * the folder and stores are set up as it loads.
 */
import { buildConfig } from "../../src/platform/build-config";
import { sha256Hex } from "../../src/platform/digest";
import { watchConnectivity } from "../../src/platform/network/connectivity";
import { reloadApp } from "../../src/platform/reload";
import { openFolder } from "../../src/platform/storage/files";
import { createSecureStore } from "../../src/platform/storage/secure-store";
import { createStorage } from "../../src/platform/storage/storage";
import { randomUuid } from "../../src/platform/uuid";
import { direction } from "../../src/platform/window/layout-direction";
import { hideSplash } from "../../src/platform/window/splash";

/** What `e2e/platform.spec.ts` drives from outside. */
const platformServices = {
  buildConfig,
  direction,
  hideSplash,
  pictures: openFolder("cache", "pictures"),
  randomUuid,
  reloadApp,
  secureStore: createSecureStore(createStorage()),
  sha256Hex,
  storage: createStorage(),
  watchConnectivity,
};

declare global {
  // `var` matters here: TypeScript adds no property to globalThis for a `let` or `const`.
  var services: typeof platformServices;
}

globalThis.services = platformServices;
