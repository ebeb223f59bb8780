import { expect, it, vi } from "vitest";
import { createMemoryRemoteConfig } from "../memory-ports";
import { ADS_ENABLED, API_BASE_URL } from "./catalogue";
import { createRemoteConfigApplier, followRemoteConfig } from "./remote-config-applier";

const MODERN_HOME_ON_TV = "modern_home_screen_enabled_android_tv";

const createApplier = () =>
  createRemoteConfigApplier({
    builtIn: { values: {}, allowedHosts: { api_base_url: ["one.example", "two.example"] } },
    environment: "dev",
    remote: { api_base_url_dev: "https://one.example" },
  });

it("applies at once only what may change on a screen, the rest at the next transition", () => {
  const applier = createApplier();
  const atOnce = vi.fn();
  applier.onAppliedAtOnce(atOnce);

  const offered = { [MODERN_HOME_ON_TV]: "false", ads_enabled: "false", login_enabled: "true" };
  expect(applier.offer(offered)).toEqual(["ads_enabled", "login_enabled"]);
  expect(atOnce.mock.calls).toEqual([[[MODERN_HOME_ON_TV]]]);
  expect(applier.values()).toMatchObject({ [MODERN_HOME_ON_TV]: false, ads_enabled: true });

  expect(applier.screenTransition()).toEqual(["ads_enabled", "login_enabled"]);
  expect(applier.get(ADS_ENABLED)).toBe(false);
  expect(applier.screenTransition()).toEqual([]);
  expect(applier.offer(offered)).toEqual([]);
  expect(atOnce).toHaveBeenCalledTimes(1);
});

it("forgets a change that was taken back before it applied", () => {
  const applier = createApplier();
  applier.offer({ ads_enabled: "false" });
  expect(applier.offer({ ads_enabled: "true" })).toEqual([]);
  expect(applier.screenTransition()).toEqual([]);
});

it("keeps the endpoints of the run", () => {
  const applier = createApplier();
  expect(applier.offer({ api_base_url_dev: "https://two.example" })).toEqual([]);
  expect(applier.screenTransition()).toEqual([]);
  expect(applier.get(API_BASE_URL)).toBe("https://one.example");
  expect(applier.pendingEndpoints()).toEqual(["api_base_url"]);
});

it("follows a port from its present values on", async () => {
  const port = createMemoryRemoteConfig({ server: { ads_enabled: "false" } });
  await port.fetchAndActivate();
  const applier = createApplier();
  const stop = followRemoteConfig(port, applier);
  expect(applier.screenTransition()).toEqual(["ads_enabled"]);
  port.pushUpdate({ login_enabled: "true" });
  expect(applier.screenTransition()).toEqual(["ads_enabled", "login_enabled"]);
  stop();
  port.pushUpdate({});
  expect(applier.screenTransition()).toEqual([]);
});
