import { expect, test } from "vitest";
import { ensureLayoutDirection, RTL_RELOAD_KEY } from "./layout-direction";

const NOW = 1_000_000;

/** A device laid out left to right, started in Arabic, that may have reloaded for it before. */
async function startInArabic(record: string | null, reload = async () => {}) {
  const store = new Map(record === null ? [] : [[RTL_RELOAD_KEY, record]]);
  const asked: boolean[] = [];
  const reloaded = await ensureLayoutDirection(
    "ar",
    { isRtl: () => false, apply: (rtl) => asked.push(rtl) },
    {
      get: async (key) => store.get(key) ?? null,
      set: async (key, value) => void store.set(key, value),
      remove: async (key) => void store.delete(key),
    },
    reload,
    () => NOW,
  );
  return { reloaded, asked, record: store.get(RTL_RELOAD_KEY) };
}

test.each([
  ["never before", null, true],
  ["a minute ago", `rtl ${NOW - 60_000}`, true],
  ["a moment less than a minute ago", `rtl ${NOW - 59_999}`, false],
  ["just now, for the other direction", `ltr ${NOW - 1}`, true],
  ["at no time that can be read", "rtl", true],
  ["at a nonsense time", "rtl soon", true],
  ["by a clock that ran ahead", `rtl ${NOW + 5}`, true],
])("reloaded %s", async (_, record, reloads) => {
  const start = await startInArabic(record);
  expect(start).toEqual({ reloaded: reloads, asked: [true], record: reloads ? `rtl ${NOW}` : record });
});

test("goes on when the reload fails", async () => {
  const failed = await startInArabic(null, async () => {
    throw new Error("no reload");
  });
  expect(failed.reloaded).toBe(false);
});

test("leaves a matching direction alone", async () => {
  const untouched = () => {
    throw new Error("touched");
  };
  const storage = { get: untouched, set: untouched, remove: untouched };
  const port = { isRtl: () => false, apply: untouched };
  expect(await ensureLayoutDirection("en", port, storage, untouched)).toBe(false);
});
