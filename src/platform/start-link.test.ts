import { expect, test, vi } from "vitest";

const FILM = "pandovira://play/film";
const MATCHES = "pandovira://matches";

const device = vi.hoisted(() => ({ link: null as string | null, stored: new Map<string, string>() }));

vi.mock("react-native", () => ({ Linking: { getInitialURL: async () => device.link } }));
vi.mock("./storage/vault", () => ({
  vault: {
    get: async (key: string) => device.stored.get(key) ?? null,
    set: async (key: string, value: string) => void device.stored.set(key, value),
    remove: async (key: string) => void device.stored.delete(key),
  },
}));

/** The application's script begins anew. */
async function run() {
  vi.resetModules();
  return import("./start-link");
}

test("a restart opens no link again, but one that came meanwhile", async () => {
  device.link = FILM;
  const first = await run();
  expect(await first.openStartLink()).toBe(FILM);
  await first.keepOpenedLink();

  const second = await run();
  expect(await second.openStartLink()).toBeNull();
  // Another activity has been opened with it.
  expect(await second.openStartLink()).toBe(FILM);
  await second.keepOpenedLink();

  device.link = MATCHES;
  expect(await (await run()).openStartLink()).toBe(MATCHES);
  device.link = FILM;
  expect(await (await run()).openStartLink()).toBe(FILM);
});

test("a restart leads where it was told to, unless another link has come", async () => {
  for (const [link, later, opened] of [
    [FILM, FILM, MATCHES],
    [null, null, MATCHES],
    [null, FILM, FILM],
  ]) {
    device.link = link ?? null;
    const first = await run();
    await first.openStartLink();
    await first.keepOpenedLink();
    await first.keepNextLink(MATCHES);
    device.link = later ?? null;
    const second = await run();
    expect(await second.openStartLink()).toBe(opened);
    expect(device.stored.size).toBe(0);
  }
});

test("a restart before any screen leaves the link to the next start", async () => {
  device.link = FILM;
  await (await run()).keepOpenedLink();
  expect(await (await run()).openStartLink()).toBe(FILM);
});
