import { describe, expect, test } from "vitest";
import { firstBlocks } from "./first-blocks";
import { guideChannel, guideDay, msAt, programme } from "./guide.fixture";
import {
  blockBox,
  dayWidth,
  initialScrollX,
  nowLineX,
  rowHasNoProgrammes,
  rowsForDay,
  rulerMarks,
  viewportResized,
} from "./guide-grid";

const day = guideDay();
const NEXT_DAY = "2026-03-11T00:00:00.000Z";

test.each([
  ["an hour", programme("10:00", "11:00"), { x: 1500, width: 146 }],
  ["two minutes", programme("10:00", "10:02"), { x: 1500, width: 1 }],
  ["from yesterday", programme("2026-03-09T23:00:00Z", "00:30"), { x: 0, width: 71 }],
  ["into tomorrow", programme("23:30", "2026-03-11T00:30:00Z"), { x: 3525, width: 71 }],
  ["until midnight", programme("2026-03-09T23:00:00Z", "00:00"), null],
  ["from the next midnight", programme(NEXT_DAY, "2026-03-11T01:00:00Z"), null],
  ["ending before it begins", programme("11:00", "10:00"), null],
  ["without a start", programme("10:00", "11:00", { start: "soon" }), null],
])("the place of a programme: %s", (_, shown, box) => {
  expect(blockBox(shown, day)).toEqual(box);
});

test("a day of 23 hours is as wide as it is long", () => {
  const short = guideDay("00:00", "23:00");
  expect(dayWidth(short)).toBe(3450);
  expect(rulerMarks(short)).toHaveLength(46);
  expect(rulerMarks(day).at(-1)).toEqual({ x: 3525, at: "2026-03-10T23:30:00.000Z" });
});

test("every channel keeps its row, and a long programme lies below the short ones that begin with it", () => {
  const short = programme("10:00", "10:30");
  const long = programme("10:00", "14:00");
  const rows = rowsForDay(
    [guideChannel("a", [programme("12:00", "13:00"), short, long]), guideChannel("b", [])],
    day,
  );
  expect(rows[0]?.blocks.map(({ p }) => p.id)).toEqual([long.id, short.id, "12:00-13:00"]);
  expect(rows.map(rowHasNoProgrammes)).toEqual([false, true]);
});

describe("where a grid is opened", () => {
  const caughtUp = { catchUpUntil: "2026-03-20T00:00:00Z" };
  const rows = rowsForDay(
    [
      guideChannel("a", [programme("08:00", "09:00"), programme("12:00", "13:00", caughtUp)]),
      guideChannel("b", [programme("10:00", "11:00", caughtUp), programme("20:00", "21:00")]),
    ],
    day,
  );

  test.each([
    ["with an hour before now", "12:00", 1650],
    ["at its start early in the day", "00:30", 0],
    ["at its start", "00:00", 0],
    ["just before the first programme to catch up with", NEXT_DAY, 1475],
    ["at its start on a day ahead", "2026-03-09T12:00:00Z", 0],
  ])("%s", (_, now, x) => {
    expect(initialScrollX(rows, day, msAt(now))).toBe(x);
  });

  test("now lies on a day until its end", () => {
    expect(nowLineX(day, msAt("00:00"))).toBe(0);
    expect(nowLineX(day, msAt(NEXT_DAY))).toBeNull();
  });

  test("the first blocks are the earliest, but of what is on the topmost", () => {
    expect(firstBlocks(rows, msAt("11:30"))).toEqual({ later: "12:00-13:00", catchup: "10:00-11:00" });
    expect(firstBlocks(rows, msAt("12:30"))).toEqual({
      now: "12:00-13:00",
      later: "20:00-21:00",
      catchup: "10:00-11:00",
    });
    expect(firstBlocks([], msAt("12:30"))).toEqual({});
  });
});

test.each([
  [undefined, 390, false],
  [390, 390.5, false],
  [390, 391, true],
])("from %s to %s px", (before, width, resized) => {
  expect(viewportResized(before, width)).toBe(resized);
});
