import { describe, expect, it, test } from "vitest";
import "vyx-common/brand/pandovira";
import { dayChips, rowsForDay } from "vyx-common/models/live";
import { guideChannel, guideDay, msAt, programme } from "../../../../vyx-common/models/live/guide.fixture";
import { cellsIn, type LiveFocusInput, liveFocusables, liveFocusModel } from "./live-focus-model";
import {
  type LiveFocusState,
  liveBack,
  liveBridgeTarget,
  liveInitialFocus,
  moveLiveFocus,
  noteFocus,
  nowState,
} from "./live-focus-moves";
import { type LiveFocusTarget, liveFocusKey } from "./live-focus-target";

const yesterday = guideDay("2026-03-09T00:00:00.000Z", "00:00", "yesterday");
const tomorrow = guideDay("2026-03-11T00:00:00.000Z", "2026-03-12T00:00:00.000Z", "tomorrow");
const chips = dayChips([guideDay(), tomorrow], yesterday);
const NOW = msAt("10:40");

const rows = rowsForDay(
  [
    guideChannel("halves", [
      programme("10:00", "10:30"),
      programme("10:30", "11:00"),
      programme("11:00", "12:00"),
    ]),
    guideChannel("empty", []),
    guideChannel("gaps", [programme("06:00", "07:00"), programme("18:00", "19:00")]),
    guideChannel("overlaps", [
      programme("10:00", "22:00"),
      programme("10:10", "10:11"),
      programme("10:30", "11:30"),
    ]),
  ],
  guideDay(),
);

const model = (more: Partial<LiveFocusInput> = {}) =>
  liveFocusModel({
    watch: true,
    startOver: true,
    channels: 3,
    chips,
    chip: chips[1],
    guideFailed: false,
    rows,
    now: NOW,
    reminders: 2,
    ...more,
  });

/** "guideBlock.0.1" as a target. */
function targetOf(key: string): LiveFocusTarget {
  const [target, first, second] = key.split(".");
  if (second !== undefined) return { target: "guideBlock", row: Number(first), col: Number(second) };
  if (first !== undefined) return { target, index: Number(first) } as LiveFocusTarget;
  return { target } as LiveFocusTarget;
}

/** Where focus is after these keys, each noted as the screen does. */
function walk(from: string, keys: string, direction = "ltr", on = model()): string {
  const actions = { U: "focusUp", D: "focusDown", L: "focusLeft", R: "focusRight" } as const;
  let noted = noteFocus(on, undefined, targetOf(from));
  for (const key of keys) {
    const next = moveLiveFocus(on, noted.state, actions[key as keyof typeof actions], direction);
    if (!next || next === "nav") return next ?? "stays";
    noted = noteFocus(on, noted, next.focus);
  }
  return liveFocusKey(noted.state.focus);
}

const stateOf = (key: string): LiveFocusState => ({ focus: targetOf(key), anchor: NOW });

test.each([
  ["watch", "R", "startOver", "nav"],
  ["watch", "L", "nav", "startOver"],
  ["watch", "D", "onNowRow.0", "onNowRow.0"],
  ["onNowRow.2", "R", "stays", "onNowRow.1"],
  ["onNowRow.2", "DU", "onNowRow.2", "onNowRow.2"],
  ["onNowRow.0", "D", "dayChip.1", "dayChip.1"],
  ["dayChip.0", "L", "nav", "dayChip.1"],
  // Back up at the chip that led down, whichever is chosen.
  ["dayChip.2", "DRDU", "guideBlock.0.2", "guideBlock.0.2"],
  ["dayChip.2", "DU", "dayChip.2", "dayChip.2"],
  ["dayChip.1", "D", "guideBlock.0.1", "guideBlock.0.1"],
  ["guideBlock.0.0", "L", "nav", "stays"],
  ["guideBlock.0.2", "R", "stays", "nav"],
  ["guideBlock.1.0", "R", "stays", "nav"],
  // Straight down and up keeps to the moment, through a day without programmes and past a gap.
  ["guideBlock.0.2", "DDDUUU", "guideBlock.0.2", "guideBlock.0.2"],
  ["guideBlock.3.0", "RR", "guideBlock.3.2", "guideBlock.3.2"],
  ["guideBlock.3.2", "D", "reminderRemove.0", "reminderRemove.0"],
  ["reminderRemove.1", "D", "stays", "stays"],
  ["reminderRemove.1", "L", "nav", "stays"],
])("from %s, %s leads to %s, or in Arabic to %s", (from, keys, english, arabic) => {
  expect([walk(from, keys), walk(from, keys, "rtl")]).toEqual([english, arabic]);
});

it("reaches every cell, whatever its programme's length and neighbours", () => {
  const on = model();
  const cells = liveFocusables(on).filter(({ target }) => target === "guideBlock");
  const reached = on.grid.flatMap((_, index) =>
    cellsIn(on, index).map((_, col) => walk(`guideBlock.${index}.0`, "R".repeat(col))),
  );
  expect(reached).toEqual(cells.map(liveFocusKey));
});

test.each([
  [{}, "watch"],
  [{ watch: false, startOver: false }, "onNowRow.0"],
  [{ watch: false, channels: 0 }, "dayChip.1"],
  [{ watch: false, channels: 0, chips: [], chip: undefined, guideFailed: true }, "guideRetry"],
  [{ watch: false, channels: 0, chips: [], chip: undefined }, "reminderRemove.0"],
  [{ watch: false, channels: 0, chips: [], chip: undefined, reminders: 0 }, undefined],
])("with %o focus begins at %s", (more, first) => {
  const focus = liveInitialFocus(model(more));
  expect(focus && liveFocusKey(focus)).toBe(first);
});

describe("Back", () => {
  test.each([
    ["watch", {}, { kind: "nav" }],
    ["dayChip.1", {}, { kind: "nav" }],
    ["guideBlock.0.1", {}, { kind: "nav" }],
    ["guideBlock.0.0", {}, { kind: "now", row: 0, today: true }],
    ["guideBlock.2.0", { chip: chips[0] }, { kind: "now", row: 2, today: false }],
    ["guideBlock.2.0", { now: msAt("2026-03-11T00:00:00Z") }, { kind: "now", row: 2, today: false }],
  ] as const)("from %s with %o", (from, more, step) => {
    expect(liveBack(model(more), stateOf(from))).toEqual(step);
  });

  it("finds what is on now in the nearest row", () => {
    expect(nowState(model(), 0)?.focus).toEqual(targetOf("guideBlock.0.1"));
    expect(nowState(model(), 9)?.focus).toEqual(targetOf("guideBlock.3.0"));
    expect(nowState(model({ chip: chips[0] }), 0)).toBeUndefined();
  });
});

it("keeps no moment of another day", () => {
  const noted = noteFocus(model(), undefined, targetOf("guideBlock.0.2"));
  const other = model({ chip: chips[2], rows: rowsForDay([guideChannel("a", [])], tomorrow) });
  expect(noteFocus(other, noted, targetOf("dayChip.2")).state.anchor).toBe(msAt(tomorrow.start));
});

it("leads across the details between the chips and the grid", () => {
  expect(liveBridgeTarget(model(), stateOf("dayChip.0"), "ltr")).toEqual(targetOf("guideBlock.0.1"));
  expect(liveBridgeTarget(model(), stateOf("guideBlock.0.1"), "ltr")).toEqual(targetOf("dayChip.1"));
  expect(liveBridgeTarget(model(), stateOf("guideBlock.1.0"), "ltr")).toBeUndefined();
  expect(liveBridgeTarget(model(), stateOf("watch"), "ltr")).toBeUndefined();
});
