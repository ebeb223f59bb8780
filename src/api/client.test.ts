import { afterEach, beforeEach, expect, it, vi } from "vitest";

const stored = new Map<string, string>();

vi.mock("../platform/storage/secure-store", () => ({
  createSecureStore: () => ({
    get: async (key: string) => stored.get(key) ?? null,
    set: async (key: string, value: string) => void stored.set(key, value),
    remove: async (key: string) => void stored.delete(key),
  }),
}));
vi.mock("../platform/device", () => ({ isTV: () => true }));

const sent: { url: string; headers: Record<string, string> }[] = [];

async function freshClient() {
  vi.resetModules();
  return import("./client");
}

beforeEach(() => {
  stored.clear();
  sent.length = 0;
  vi.stubGlobal("fetch", async (url: string, init: { headers: Record<string, string> }) => {
    sent.push({ url, headers: init.headers });
    const renewed = url.endsWith("/auth/refresh") && { accessToken: "a1", expiresIn: 600 };
    return Response.json({ session: renewed || {}, signedIn: false, items: [] });
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
});

it("fails without a request until it has an address, and tells the reporter of the day", async () => {
  const client = await freshClient();
  const report = vi.fn();
  client.setNetworkReporter(report);
  await expect(client.getMe()).rejects.toMatchObject({ status: 0, code: "NETWORK" });
  client.setBffBaseUrl("https://api.test");
  await client.getMe();
  expect(sent).toHaveLength(1);
  expect(report.mock.calls).toEqual([
    [false, { method: "GET", path: "/me" }],
    [true, { method: "GET", path: "/me", status: 200 }],
  ]);
});

it("keeps the chosen language when its address changes, however it was set", async () => {
  const { apiClient, setBffBaseUrl, setClientLocale } = await freshClient();
  setClientLocale("en");
  setBffBaseUrl("https://api.test");
  await apiClient.getSyncState();
  apiClient.setLocale("ar");
  await apiClient.getConfig();
  setBffBaseUrl("https://api2.test");
  await apiClient.getConfig();
  expect(sent.map(({ url, headers }) => [url, headers["accept-language"]])).toEqual([
    ["https://api.test/v1/me/sync/state", "en"],
    ["https://api.test/v1/config", "ar"],
    ["https://api2.test/v1/config", "ar"],
  ]);
});

it("tells the service's time by what a guest reads, but not by what a cache returns", async () => {
  const HOUR_MS = 3_600_000;
  const { getConfig, serviceNow, setBffBaseUrl } = await freshClient();
  setBffBaseUrl("https://api.test");
  async function aheadAfter(headers: Record<string, string>) {
    vi.stubGlobal("fetch", async () => Response.json({}, { headers }));
    await getConfig();
    return Math.round((serviceNow() - Date.now()) / HOUR_MS);
  }
  const date = (aheadMs: number) => new Date(Date.now() + aheadMs).toUTCString();
  expect(await aheadAfter({ date: date(-3 * HOUR_MS) })).toBe(-3);
  expect(await aheadAfter({ date: date(-5 * HOUR_MS), age: "7200" })).toBe(-3);
});

it("names the device once there is one, and reads the session again for it", async () => {
  const client = await freshClient();
  client.setBffBaseUrl("https://api.test");
  await client.getConfig();
  expect(sent[0]?.headers).toMatchObject({ "x-client-platform": "android_tv" });
  expect(sent[0]?.headers).not.toHaveProperty("x-device-id");

  stored.set("session.refresh", "r1");
  client.setSignInDevice({ platform: "android", deviceId: async () => "d1" });
  await client.getConfig();
  expect(sent.slice(1).map(({ url }) => url)).toEqual([
    "https://api.test/v1/auth/refresh",
    "https://api.test/v1/config",
  ]);
  expect(sent[2]?.headers).toMatchObject({
    "x-client-platform": "android",
    "x-device-id": "d1",
    authorization: "Bearer a1",
  });
});
