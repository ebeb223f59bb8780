import { expect, it } from "vitest";
import { splitTimecodes } from "vyx-common/tv";
import { bandHeight, chipWidth, chromeHeight, playerGeometry, trackRowLayout } from "./player-geometry";

it("shrinks with the window, but never grows", () => {
  const half = playerGeometry({ width: 1280, height: 720 });
  expect(half).toMatchObject({
    safe: { x: 64, y: 43 },
    contentWidth: 1152,
    band: { synopsis: { maxWidth: 667 } },
  });
  expect(playerGeometry({ width: 3840 }).scale).toBe(1);
  expect(playerGeometry()).toEqual(playerGeometry({ width: 0, height: 0 }));
  expect(playerGeometry({ width: 320 }).chip.border).toBe(1);
});

it("gives the track chips a second line only where one is too narrow for both groups", () => {
  const board = playerGeometry({ width: 1920 });
  const chips = (count: number) =>
    Array.from({ length: count }, () => ({ label: "A language", selected: false }));
  const layout = (...counts: number[]) =>
    trackRowLayout(
      board,
      counts.map((count) => ({ heading: "Audio", chips: chips(count) })),
    ).lines;
  expect([layout(30, 0), layout(2, 3), layout(5, 6)]).toEqual([1, 1, 2]);
  const [chip] = chips(1);
  if (!chip) return;
  expect(chipWidth(board, { ...chip, selected: true }) - chipWidth(board, chip)).toBe(32);
});

it("knows how high its parts are", () => {
  const board = playerGeometry();
  expect(chromeHeight(board, 0)).toBe(32 + 64 + 36 + 24 + 64);
  expect(chromeHeight(board, 2) - chromeHeight(board, 0)).toBe(24 + 2 * 56 + 16 + 16);
  expect(bandHeight(board, { episode: true })).toBe(64 + 48 + 64 + 8 + 40);
});

it("writes times that read the same in every language", () => {
  expect([splitTimecodes(3725), splitTimecodes(-3, 59.9)]).toEqual([
    { current: "\u20661:02:05\u2069" },
    { current: "\u20660:00\u2069", duration: "\u20660:59\u2069" },
  ]);
});
