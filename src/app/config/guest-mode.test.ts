import { afterEach, expect, it } from "vitest";
import { createMemoryRemoteConfig, createMemoryStorage } from "vyx-common/models/memory-ports";
import { reportNetwork } from "../online-reporting";
import { guestModeEnabled } from "./guest-mode";
import { initRemoteConfig, remoteConfigTransition, resetRemoteConfig } from "./remote-config";
import { createTogglesAdapter } from "./toggles-adapter";

const signIn = (status: number) => reportNetwork(true, { method: "POST", path: "/auth/code", status });

function buildWith(config: object) {
  document.body.innerHTML = `<script type="application/json" id="build-config">${JSON.stringify(config)}</script>`;
}

const initWith = (values: Record<string, unknown>) =>
  initRemoteConfig({
    port: createMemoryRemoteConfig(),
    storage: createMemoryStorage(),
    builtIn: { values, allowedHosts: {} },
    environment: "dev",
  });

afterEach(() => {
  resetRemoteConfig();
  signIn(200);
  remoteConfigTransition();
});

it("is the build's choice until remote configuration is there", async () => {
  buildWith({});
  expect(guestModeEnabled()).toBe(true);
  buildWith({ guestModeEnabled: "off" });
  expect(guestModeEnabled()).toBe(false);
  await initWith({ guest_mode_enabled: true });
  expect(guestModeEnabled()).toBe(true);
});

it("is on while nobody can sign in, and until the screen has changed after that", async () => {
  await initWith({ guest_mode_enabled: false });
  expect(guestModeEnabled()).toBe(false);
  signIn(503);
  expect(guestModeEnabled()).toBe(true);
  remoteConfigTransition();
  expect(guestModeEnabled()).toBe(true);
  signIn(200);
  expect(guestModeEnabled()).toBe(true);
  remoteConfigTransition();
  expect(guestModeEnabled()).toBe(false);
});

it("is one of the toggles, beside remote switches and the configuration's own", async () => {
  const toggles = createTogglesAdapter("remote");
  const isOn = () =>
    ["guest_mode_enabled", "ads_enabled", "api_base_url", "downloads"].filter(toggles.isEnabled);
  buildWith({ guestModeEnabled: false });
  expect(isOn()).toEqual(["ads_enabled"]);

  await initWith({ guest_mode_enabled: true, ads_enabled: false, api_base_url: "on" });
  const config = { downloads: true } as never;
  expect(toggles.fromConfig(config, () => config)).toBe(config);
  expect(isOn()).toEqual(["guest_mode_enabled", "downloads"]);
});
