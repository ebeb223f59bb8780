import { expect, it } from "vitest";
import { type AdState, createBeaconFirer, mediaFile, parseXml, pickMedia } from "vyx-common/models/ads";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { type AdRulesInput, adRulesAt, appAdMacros, ssaiSkip } from "./ad-rules";

const ON = {
  ads_enabled: true,
  ads_enabled_android_tv: true,
  ads_skip_enabled: true,
  ads_skip_enabled_android_tv: true,
};

const rulesFor = (input: Partial<AdRulesInput>) =>
  adRulesAt({
    values: ON,
    platform: "android_tv",
    environment: "prod",
    engine: "native",
    fetch: () => Promise.reject(new Error()),
    ...input,
  });

const ad: AdState = { kind: "ad", breakId: "b", ad: 1, count: 1, remainingSec: 5, skippable: true };

it.each<[string, Partial<AdRulesInput>, boolean, boolean]>([
  ["everything on", {}, true, true],
  ["skipping off here", { values: { ...ON, ads_skip_enabled_android_tv: false } }, true, false],
  ["ads off", { values: { ...ON, ads_enabled: false } }, false, false],
  ["a player without ads", { engine: "standard" }, false, false],
  ["no known platform", { platform: null }, false, false],
])("with %s", (_, input, ads, skip) => {
  const rules = rulesFor(input);
  expect([rules.ads, rules.skip, rules.csai(true) !== undefined]).toEqual([ads, skip, ads]);
  expect(ssaiSkip(ad, rules)).toBe(skip);
});

it("offers to skip only ads that allow it", () => {
  const rules = { skip: true };
  expect(ssaiSkip({ ...ad, skippable: false }, rules)).toBe(false);
  expect(ssaiSkip({ kind: "slate", breakId: "b", remainingSec: 5 }, rules)).toBe(false);
});

it("asks where and for how long the configuration says", () => {
  const values = { ...ON, ads_csai_vmap_url: "https://ads/schedule", ads_csai_timeout_ms_android_tv: "3000" };
  expect(rulesFor({ values }).csai(false)).toMatchObject({
    tags: { vmapUrl: "https://ads/schedule" },
    timeoutMs: 3000,
    skipEnabled: true,
  });
});

it.each([
  ["prod", ["https://ads/a"]],
  ["local", ["http://filesystem.local/dev/zero", "HTTP://%66ilesystem.local/dev/zero", "https://ads/a"]],
])("loads and reports ads in the environment %s from and to %j only", async (environment, expected) => {
  const urls = ["http://filesystem.local/dev/zero", "HTTP://%66ilesystem.local/dev/zero", "https://ads/a"];
  const sent: string[] = [];
  const fetch = async (url: string) => {
    sent.push(url);
    return { ok: true, text: async () => "" };
  };
  const config = rulesFor({ environment, fetch }).csai(false);
  if (!config) throw new Error("No ads");
  createBeaconFirer({ ...config, timers: createFakeTimers() }).fire(urls);
  await new Promise((resolve) => setTimeout(resolve));
  expect(sent).toEqual(expected);

  const films = urls.map((url) => mediaFile(parseXml(`<MediaFile type="video/mp4">${url}</MediaFile>`)));
  expect(pickMedia(films, config.media)?.url).toBe(expected[0]);
});

it("names the application, and to personalised ads the device if that is known", async () => {
  const application = { bundle: "com.example", name: "Example" };
  const named = { appBundle: "com.example", appName: "Example" };
  const macros = appAdMacros(application, async () => "id");
  const sent = (personalised: boolean) => rulesFor({ macros }).csai(personalised)?.macros?.();
  expect(await sent(true)).toEqual({ ...named, deviceId: "id" });
  expect(await sent(false)).toEqual(named);
  expect(await appAdMacros(application, () => Promise.reject(new Error()))(true)).toEqual(named);
});
