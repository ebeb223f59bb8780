/*
 * Checks how the shared home model is fitted to the app: targets become routes, channel rows get a
 * card shape, and failed rows turn empty. The inputs are small literals, cast where the full type
 * asks for more than the code under test reads.
 */
import "vyx-common/brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "vyx-common/i18n";
import type { AudienceScreen } from "vyx-common/models/content";
import { appTarget } from "../../nav/app-target";
import { buildHome, hideFailedRows } from "./app-blocks";

// Params and extras end up in one object, each value in the type its name calls for: titleId 42
// becomes "42", startSec "300" becomes 300, live 1 becomes true, while tab stays the number 1.
it.each([
  [
    { name: "Player", params: { titleId: 42 }, extra: { startSec: "300", isDue: true } },
    { name: "Player", params: { titleId: "42", startSec: 300, isDue: true } },
  ],
  [
    { name: "Player", params: { titleId: "ch" }, extra: { live: 1 } },
    { name: "Player", params: { titleId: "ch", live: true } },
  ],
  [
    { name: "Title", params: { titleId: "a" }, extra: { tab: 1 } },
    { name: "Title", params: { titleId: "a", tab: 1 } },
  ],
] as const)("turns %o into a route", (target, route) => {
  expect(appTarget(target)).toEqual(route);
});

const channel = (id: string, wide: boolean) => ({
  kind: "channel",
  id,
  name: id,
  number: 1,
  live: true,
  artwork: { hero16x9: { url: wide ? "w" : "" } },
});

// One channel with a wide picture is enough to make the whole row landscape, including the channel
// without one.
it.each([
  ["square", [channel("a", false)]],
  ["landscape-240", [channel("a", false), channel("b", true)]],
])("draws channels as %s", (shape, items) => {
  const section = { id: "s", type: "channels", title: "Channels", personal: false, items };
  const screen = { audience: "adult", sections: [section] } as unknown as AudienceScreen;
  const options = { rows: {}, genre: null, locale: "en", t: translator("en"), nowMs: 0 } as const;
  const [block] = buildHome({ ...options, screen });
  expect(block).toMatchObject({
    rail: { shape, items: items.map(({ id }) => ({ target: { params: { titleId: id, live: true } } })) },
  });
});

it("counts failed rows as empty where nothing can be loaded", () => {
  // The row still loading passes through unchanged.
  const rows = hideFailedRows({ a: { status: "error" }, b: { status: "loading" } });
  expect(rows).toEqual({
    a: { status: "ready", row: { rowKey: "a", total: 0, items: [] } },
    b: { status: "loading" },
  });
});
