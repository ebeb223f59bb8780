import "vyx-common/brand/pandovira";
import { expect, it, vi } from "vitest";
import type { AppConfigDocument } from "vyx-common/models/app-config";
import { createMemoryStorage } from "vyx-common/models/memory-ports";
import type { ApiClient } from "vyx-common/models/service";
import { ApiProvider, createMemoryPorts, PortsProvider } from "vyx-common/react";
import { render } from "../../../toolkit-web/testing";
import { preloadStartupCache } from "../startup-cache";
import { ConfigProvider, DEFAULT_CONFIG, useConfig, useConfigLoaded, useToggles } from "./config-provider";

vi.mock("../content/content-bundle", () => ({ contentBundle: undefined }));

const silent = { getConfig: () => new Promise(() => {}), setLocale() {} } as unknown as ApiClient;
const seen = { version: 0, loaded: false, downloads: false };

function Screen() {
  seen.version = useConfig().contentVersion;
  seen.loaded = useConfigLoaded();
  seen.downloads = useToggles().downloads;
  return null;
}

const start = (initial?: AppConfigDocument) =>
  render(
    <PortsProvider ports={createMemoryPorts({ storage: createMemoryStorage() })}>
      <ApiProvider client={silent}>
        <ConfigProvider initial={initial}>
          <Screen />
        </ConfigProvider>
      </ApiProvider>
    </PortsProvider>,
  );

it("has the configuration at hand in its first frame", async () => {
  await start();
  expect(seen).toEqual({ version: 0, loaded: false, downloads: false });

  localStorage.setItem("app.config", '{"contentVersion":5,"toggles":{"downloads":true}}');
  await preloadStartupCache();
  await start();
  expect(seen).toEqual({ version: 5, loaded: true, downloads: true });

  await start({ ...DEFAULT_CONFIG, contentVersion: 9 });
  expect(seen).toEqual({ version: 9, loaded: true, downloads: false });
});
