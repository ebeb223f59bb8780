import { expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "vyx-common/models/memory-ports";
import { analytics, initAdapters } from "../../adapters";
import { signInDevice } from "../../api/client";
import { consentPlatform, createAppConsent, DEVICE_ID_KEY, deviceIdReader, initConsent } from "./consent";

it("makes one device id and keeps it", async () => {
  const storage = createMemoryStorage();
  // The mock counts a call before running it, so the first id is `id-1` and a needless second one
  // would show as `id-2`.
  const newId = vi.fn(() => `id-${newId.mock.calls.length}`);
  const deviceId = deviceIdReader(storage, newId);
  expect(await Promise.all([deviceId(), deviceId()])).toEqual(["id-1", "id-1"]);
  // A new reader has no lookup of its own yet, as in a later run, and must find the id in storage.
  expect(await deviceIdReader(storage, newId)()).toBe("id-1");
  expect(await storage.get(DEVICE_ID_KEY)).toBe("id-1");
});

it("replaces a stored id that no request could carry", async () => {
  // The id is not empty but lies outside the printable ASCII range that a header takes.
  const storage = createMemoryStorage({ [DEVICE_ID_KEY]: "جهاز" });
  expect(await deviceIdReader(storage, () => "new")()).toBe("new");
});

it("has a device id for the run when the storage fails", async () => {
  // Reading and writing both fail: the first counts as nothing stored, the second is ignored, and
  // the new id still serves.
  const fail = () => Promise.reject(new Error("full"));
  const deviceId = deviceIdReader({ get: fail, set: fail, remove: fail }, () => "new");
  expect(await deviceId()).toBe("new");
});

it.each([
  ["android", true, "android_tv"],
  ["android", false, "android"],
  ["ios", true, "tvos"],
  ["web", false, "ios"],
])("on %s, television %s, the platform is %s", (os, tv, platform) => {
  // Any system but "android" gets an Apple platform, which is why "web" gives "ios".
  expect(consentPlatform(os, tv)).toBe(platform);
});

it("lets analytics pass as the store says, and names the device to the service", async () => {
  const logged = vi.spyOn(console, "debug").mockImplementation(() => {});
  initAdapters({
    adapters: { toggles: "remote", captcha: "none", telemetry: "console", analytics: "console" },
    keys: {},
  } as Parameters<typeof initAdapters>[0]);
  analytics().capture("before");

  const answer = { effective: { analytics: true, personalisedAds: false }, promptDue: false };
  const getConsent = vi.fn(async () => answer);
  const store = createAppConsent({
    api: { getConsent, putConsent: async () => answer },
    storage: createMemoryStorage(),
    clock: createFakeTimers(),
    platform: "android_tv",
    newId: () => "new",
  });
  // Creating the store is enough to name the device; no refresh has happened yet.
  expect(await signInDevice()?.deviceId()).toBe("new");
  expect(signInDevice()?.platform).toBe("android_tv");

  analytics().capture("unasked");
  // Covers both earlier events, the one before the store existed and the one before the service
  // answered.
  expect(logged).not.toHaveBeenCalled();
  await store.refresh();
  expect(getConsent).toHaveBeenCalledWith({ textVersion: 1, platform: "android_tv", deviceId: "new" });
  analytics().capture("allowed");
  // The exact list also shows that events held back earlier are not sent once consent arrives.
  expect(logged.mock.calls).toEqual([["[analytics:capture] %s", "allowed"]]);
});

it("has one store for the run", () => {
  expect(initConsent()).toBe(initConsent());
});
