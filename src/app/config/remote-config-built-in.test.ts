import { describe, expect, it } from "vitest";
import { AD_TAG_ALLOWED_HOSTS, READ_ENTRIES, resolveAll } from "vyx-common/models/remote-config";
import { BUNDLED_DEFAULTS, builtInRemoteConfig } from "./remote-config-built-in";

const environment = (name: "local" | "dev" | "test") => ({
  name,
  bffBaseUrl: "http://api.example",
  allowedHosts: { api: ["api.example"] },
});

/** The values before the service has said anything. */
const valuesFor = (name: "local" | "dev" | "test", ...settings: unknown[]) =>
  resolveAll(READ_ENTRIES, {}, builtInRemoteConfig(environment(name), ...settings), name);

it("carries what the catalogue says for the application's platforms", () => {
  expect(Object.keys(BUNDLED_DEFAULTS)).toHaveLength(29);
  const defaults = Object.fromEntries(READ_ENTRIES.map((entry) => [entry.key, entry.default]));
  expect(defaults).toMatchObject(BUNDLED_DEFAULTS);
});

describe("a feature that a developer switched off", () => {
  it.each([
    ["nativePlayer", "native_player_enabled_android_tv", ["local"]],
    ["ads", "ads_enabled", ["local"]],
    ["adsSkip", "ads_skip_enabled_android", ["local"]],
    ["liquidGlass", "liquid_glass_enabled", ["local"]],
    ["modernHome", "modern_home_screen_enabled_android_tv", ["local", "dev"]],
  ])("%s stays off where it may act", (setting, key, where) => {
    for (const name of ["local", "dev", "test"] as const) {
      const off = where.includes(name);
      const given = (value: unknown) =>
        setting === "nativePlayer" ? [undefined, value] : [undefined, undefined, { [setting]: value }];
      expect(valuesFor(name, ...given(false))[key]).toBe(!off);
      expect(valuesFor(name, ...given("false"))[key]).toBe(true);
    }
  });

  it("doesn't listen to the service", () => {
    const { ignoreRemote } = builtInRemoteConfig(environment("local"), undefined, undefined, { ads: false });
    expect(ignoreRemote).toEqual([
      "ads_enabled",
      "ads_enabled_ios",
      "ads_enabled_android",
      "ads_enabled_tvos",
      "ads_enabled_android_tv",
    ]);
    expect(builtInRemoteConfig(environment("dev"), true, false, { ads: false })).not.toHaveProperty(
      "ignoreRemote",
    );
  });
});

it("lets the service switch off what a developer switched on", () => {
  const settings = [undefined, undefined, { consentPrompt: true, accountSections: true }];
  const on = { consent_prompt_enabled_android_tv: true, account_notifications_enabled: true };
  expect(valuesFor("local", ...settings)).toMatchObject(on);
  expect(valuesFor("dev", ...settings)).toMatchObject({ account_notifications_enabled: false });
  const builtIn = builtInRemoteConfig(environment("local"), undefined, undefined, { consentPrompt: true });
  const remote = { consent_prompt_enabled: "false" };
  expect(resolveAll(READ_ENTRIES, remote, builtIn, "local").consent_prompt_enabled).toBe(false);
});

it("lets the service name ad servers that the build allows, besides the usual ones", () => {
  const allowing = (ads?: readonly string[]) => {
    const { allowedHosts, ...rest } = environment("test");
    const builtIn = builtInRemoteConfig({ ...rest, allowedHosts: { ...allowedHosts, ads } });
    const remote = {
      ads_csai_vast_url_test: "https://ads.operator.example/tag?a=1",
      ads_csai_vmap_url_test: `https://${AD_TAG_ALLOWED_HOSTS[0]}/schedule`,
    };
    const { ads_csai_vast_url, ads_csai_vmap_url } = resolveAll(READ_ENTRIES, remote, builtIn, "test");
    return [ads_csai_vast_url, ads_csai_vmap_url];
  };
  const usual = `https://${AD_TAG_ALLOWED_HOSTS[0]}/schedule`;
  expect(allowing()).toEqual(["", usual]);
  expect(allowing(["ads.operator.example"])).toEqual(["https://ads.operator.example/tag?a=1", usual]);
});

it("takes guest mode from the build, also as a text", () => {
  expect(valuesFor("dev", "false").guest_mode_enabled).toBe(false);
  expect(valuesFor("dev", 0).guest_mode_enabled).toBe(true);
});
