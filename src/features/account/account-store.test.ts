import { expect, it, vi } from "vitest";
import type { AccountPreferences } from "vyx-common/models/account";
import { ApiError } from "vyx-common/models/service";
import { createAccountStore } from "./account-store";

const DOWN = new ApiError(0, "NETWORK");
const PREFERENCES: AccountPreferences = {
  quality: "auto",
  downloadsWifiOnly: true,
  notifications: { offers: false, reminders: true },
};
const LAPTOP = { id: "laptop", name: "Laptop", platform: "web", lastSeen: "" } as const;
const TV = { ...LAPTOP, id: "tv" };

const settled = () => new Promise((done) => setTimeout(done));

/** The page of a profile. The service responds what was asked, the oldest request first, when the test wants it to. */
function openPage() {
  let waiting: { name: string; settle(answer: unknown): void }[] = [];
  const api = new Proxy({} as Parameters<typeof createAccountStore>[0]["api"], {
    get: (_, name: string) => () =>
      new Promise((resolve, reject) => {
        waiting.push({ name, settle: (answer) => (answer instanceof Error ? reject : resolve)(answer) });
      }),
  });
  const refresh = vi.fn(async () => true);
  const store = createAccountStore({ api, refresh });
  async function answer(name: string, given: unknown) {
    await settled();
    const request = waiting.find((one) => one.name === name);
    if (!request) throw new Error(`Nobody called ${name}`);
    waiting = waiting.filter((one) => one !== request);
    request.settle(given);
    await settled();
  }
  return { store, refresh, answer, asked: () => waiting.map(({ name }) => name) };
}

async function withPreferences() {
  const page = openPage();
  page.store.load({ account: true, reminders: false });
  await page.answer("getPreferences", PREFERENCES);
  return { ...page, shown: () => page.store.state().preferences.data };
}

it("reads what the viewer has", async () => {
  const { store, asked, answer } = openPage();
  store.load({ account: false, reminders: true });
  expect(asked()).toEqual(["getPersonalRow"]);
  store.load({ account: true, reminders: true });
  await answer("listDevices", { items: [TV] });
  await answer("listReminders", DOWN);
  expect(store.state()).toMatchObject({
    devices: { data: [TV], loading: false },
    reminders: { data: null, error: DOWN, loading: false },
    preferences: { loading: true },
  });
});

it("takes back only the change that failed", async () => {
  const { store, answer, shown } = await withPreferences();
  void store.changePreferences({ quality: "high" });
  void store.changePreferences({ notifications: { offers: true } });
  expect(shown()).toMatchObject({ quality: "high", notifications: { offers: true, reminders: true } });
  await answer("updatePreferences", DOWN);
  expect(shown()).toMatchObject({ quality: "auto", notifications: { offers: true } });
  expect(store.state().problem).toBe(DOWN);
});

it("lets no older answer undo a newer change", async () => {
  const { store, answer, shown } = await withPreferences();
  store.load({ account: true, reminders: false });
  void store.changePreferences({ quality: "high" });
  void store.changePreferences({ quality: "data-saver" });
  await answer("updatePreferences", { ...PREFERENCES, quality: "high" });
  await answer("updatePreferences", { ...PREFERENCES, quality: "data-saver" });
  await answer("getPreferences", PREFERENCES);
  expect(shown()?.quality).toBe("data-saver");

  void store.changePreferences({ quality: "high" });
  await settled();
  store.load({ account: true, reminders: false });
  await answer("getPreferences", { ...PREFERENCES, quality: "data-saver" });
  await answer("updatePreferences", { ...PREFERENCES, quality: "high" });
  expect(shown()?.quality).toBe("high");
});

it("leaves a switch where the viewer put it last, and sends that last", async () => {
  const { store, answer, asked, shown } = await withPreferences();
  const offers = (on: boolean) => ({ notifications: { offers: on, reminders: true } });
  for (const on of [true, false]) {
    void store.changePreferences(offers(on));
    void store.changeProfile("p1", { autoplayNext: on });
  }
  await settled();
  expect(asked().sort()).toEqual(["getPersonalRow", "listDevices", "updatePreferences", "updateProfile"]);
  await answer("updatePreferences", { ...PREFERENCES, ...offers(true) });
  await answer("updateProfile", {});
  store.profileRead();
  expect([shown()?.notifications.offers, store.state().draft]).toEqual([false, { autoplayNext: false }]);
  await answer("updatePreferences", { ...PREFERENCES, ...offers(false) });
  await answer("updateProfile", {});
  store.profileRead();
  expect([shown()?.notifications.offers, store.state().draft]).toEqual([false, {}]);
});

it("shows a profile's change until its record does, and drops all of them with a failure", async () => {
  const { store, answer } = openPage();
  void store.changeProfile("p1", { autoplayNext: false });
  void store.changeProfile("p1", { subtitleSize: "large" });
  await answer("updateProfile", {});
  store.profileRead();
  expect(store.state().draft).toEqual({ subtitleSize: "large" });
  void store.changeProfile("p1", { autoplayPreviews: false });
  await answer("updateProfile", DOWN);
  expect(store.state()).toMatchObject({ draft: {}, problem: DOWN });
});

it("does once what is pressed again while it runs", async () => {
  const { store, answer, asked } = openPage();
  void store.signOutDevice(LAPTOP);
  void store.signOutDevice(TV);
  void store.signOutDevice(LAPTOP);
  expect(asked()).toEqual(["removeDevice", "removeDevice"]);
  await answer("removeDevice", DOWN);
  void store.signOutDevice(LAPTOP);
  expect(asked()).toEqual(["removeDevice", "removeDevice"]);
});

it("signs a device out, and keeps it out of a list that was read before", async () => {
  const { store, answer, refresh } = openPage();
  const read = () => store.load({ account: true, reminders: false });
  read();
  await answer("listDevices", { items: [TV, LAPTOP] });
  read();
  void store.signOutDevice(LAPTOP);
  expect(store.state().busy).toBe("device-laptop");
  await answer("removeDevice", undefined);
  await answer("listDevices", { items: [TV, LAPTOP] });
  expect(store.state()).toMatchObject({ devices: { data: [TV] }, busy: null, problem: null });
  expect(refresh.mock.calls).toEqual([[{ endedBy: "viewer" }]]);

  // Only a failure without a response may have ended the session of this device.
  for (const [failure, refreshed] of [
    [new ApiError(403, "DENIED"), 1],
    [DOWN, 2],
  ] as const) {
    void store.signOutDevice(TV);
    await answer("removeDevice", failure);
    expect(store.state()).toMatchObject({ devices: { data: [TV] }, busy: null, problem: failure });
    expect(refresh).toHaveBeenCalledTimes(refreshed);
  }
});
