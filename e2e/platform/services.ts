import { buildConfig } from "../../src/platform/build-config";
import { watchConnectivity } from "../../src/platform/connectivity";
import { sha256Hex } from "../../src/platform/digest";
import { openFolder } from "../../src/platform/files";
import { direction } from "../../src/platform/layout-direction";
import { reloadApp } from "../../src/platform/reload";
import { createSecureStore } from "../../src/platform/secure-store";
import { hideSplash } from "../../src/platform/splash";
import { createStorage } from "../../src/platform/storage";
import { randomUuid } from "../../src/platform/uuid";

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
  var services: typeof platformServices;
}

globalThis.services = platformServices;
