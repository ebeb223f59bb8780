/*
 * Runs the application's remote configuration against an in-memory port, storage and lifecycle.
 * `init` puts the built-in and stored values in force, `startRemoteConfig` fetches from the fake
 * server, and `remoteConfigTransition` brings in what was waiting. The configuration under test is
 * module state, so the tests depend on the reset between them.
 */
import { afterEach, expect, it, vi } from "vitest";
import {
  createMemoryLifecycle,
  createMemoryRemoteConfig,
  createMemoryStorage,
} from "vyx-common/models/memory-ports";
import { ADS_ENABLED } from "vyx-common/models/remote-config";
import {
  apiReachableByDesign,
  builtInRemoteConfig,
  endpoints,
  homeScreenKind,
  initRemoteConfig,
  liquidGlassEnabled,
  onHomeScreenKind,
  onRemoteConfigTransition,
  remoteConfigTransition,
  remoteValue,
  remoteValues,
  resetRemoteConfig,
  startRemoteConfig,
  subscribeRemoteConfig,
} from "./remote-config";

// Without this, the next `startRemoteConfig` would return at once, as it would still be following
// the previous test's port.
afterEach(resetRemoteConfig);

/**
 * A timer runs after the promise callbacks already queued, which lets the fetch that
 * `startRemoteConfig` does not wait for come to its end.
 */
const turn = () => new Promise<void>((resolve) => setTimeout(resolve));

async function init(server: Record<string, string> = {}, overrides = {}, storage = createMemoryStorage()) {
  const port = createMemoryRemoteConfig({ server, now: () => 1 });
  const environment = {
    name: "local",
    bffBaseUrl: "http://built-in.example",
    contentBaseUrl: "http://content.example",
    allowedHosts: { api: ["api.example"] },
  } as const;
  const builtIn = builtInRemoteConfig(environment, undefined, undefined, overrides);
  await initRemoteConfig({ port, storage, builtIn, environment: "local" });
  const lifecycle = createMemoryLifecycle();
  return { port, storage, lifecycle };
}

it("has answers before it is initialised", () => {
  expect([remoteValues(), endpoints(), apiReachableByDesign()]).toEqual([undefined, undefined, undefined]);
  expect(liquidGlassEnabled()).toBe(true);
  expect(homeScreenKind("android_tv")).toBe("modernHomeScreen");
});

it("fetches once the first screen is there, and at each return to the foreground", async () => {
  const { port, lifecycle } = await init();
  expect(port.fetches).toBe(0);
  startRemoteConfig(lifecycle);
  // The second start is ignored, so the count stays at one and the lifecycle is not subscribed
  // twice.
  startRemoteConfig(lifecycle);
  expect(port.fetches).toBe(1);
  lifecycle.emit("background");
  lifecycle.emit("active");
  expect(port.fetches).toBe(2);
});

it("changes a screen only between screens, but for the kind of home screen", async () => {
  const { port, lifecycle } = await init({ ads_enabled: "false" });
  const homeKindChanged = vi.fn();
  const stop = onHomeScreenKind(homeKindChanged);
  startRemoteConfig(lifecycle);
  await turn();
  // The fetch has already brought "false", yet the built-in true holds until a transition.
  expect(remoteValue(ADS_ENABLED)).toBe(true);
  expect(homeKindChanged).not.toHaveBeenCalled();

  // One update carries both kinds of value: the home screen changes at once, while the
  // advertisement toggle waits for the transition below.
  port.pushUpdate({ ads_enabled: "false", modern_home_screen_enabled_android_tv: "false" });
  expect(homeKindChanged).toHaveBeenCalledTimes(1);
  expect(homeScreenKind("android_tv")).toBe("classicHomeScreen");
  expect(remoteValue(ADS_ENABLED)).toBe(true);
  remoteConfigTransition();
  expect(remoteValue(ADS_ENABLED)).toBe(false);
  stop();
});

it("goes to a new address at the next start", async () => {
  const first = await init({ api_base_url_local: "https://api.example/" });
  startRemoteConfig(first.lifecycle);
  await turn();
  remoteConfigTransition();
  // Even a transition leaves the address alone, so that a run keeps to the one it began with.
  expect(endpoints()).toEqual({
    apiBaseUrl: "http://built-in.example",
    contentBaseUrl: "http://content.example",
  });
  expect(apiReachableByDesign()).toBe(false);

  resetRemoteConfig();
  // The second run gets an empty server and the first run's storage, so the new address can only
  // come from what was stored. Its trailing slash is gone when it is read.
  await init({}, {}, first.storage);
  expect(endpoints()?.apiBaseUrl).toBe("https://api.example");
  expect(apiReachableByDesign()).toBe(true);
});

it("keeps off what the build switched off, whatever arrives", async () => {
  const { port, lifecycle } = await init({ ads_enabled: "true" }, { ads: false });
  startRemoteConfig(lifecycle);
  await turn();
  // `login_enabled` comes with the same update and does take effect, which shows that only the
  // switched-off entry is held back.
  port.pushUpdate({ ads_enabled: "true", login_enabled: "true" });
  remoteConfigTransition();
  expect(remoteValues()).toMatchObject({ ads_enabled: false, login_enabled: true });
});

it("tells of every transition, the listeners before the subscribers", () => {
  const told: string[] = [];
  // Registered in the reverse of the expected order, so the result can't come from the order of
  // registration.
  const stops = [
    subscribeRemoteConfig(() => told.push("subscriber")),
    onRemoteConfigTransition(() => told.push("listener")),
  ];
  remoteConfigTransition();
  for (const stop of stops) stop();
  remoteConfigTransition();
  expect(told).toEqual(["listener", "subscriber"]);
});
