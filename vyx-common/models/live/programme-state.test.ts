/*
 * Checks a programme's state, catch-up, progress and minutes left at and around its edges, and the
 * last moment at which a row of programmes changed.
 */
import { expect, test } from "vitest";
import { msAt, programme } from "./guide.fixture";
import { lastChange, minutesLeft, onCatchUp, progressPercent, stateAt } from "./programme-state";

const film = programme("10:00", "11:00", { catchUpUntil: "2026-03-10T20:00:00Z" });

// A start counts as inside and an end as outside: at 11:00 the film is past, at 20:00 its catch-up
// is gone. Minutes left run to the end even before the start, hence 61 at 09:59, and never fall
// below 1.
test.each([
  ["09:59", "later", false, 0, 61],
  ["10:00", "now", false, 0, 60],
  ["10:15", "now", false, 25, 45],
  ["10:59", "now", false, (59 / 60) * 100, 1],
  ["11:00", "past", true, 100, 1],
  ["20:00", "past", false, 100, 1],
])("at %s a programme from 10:00 to 11:00 is %s", (time, state, catchUp, percent, minutes) => {
  const now = msAt(time);
  expect(stateAt(film, now)).toBe(state);
  expect(onCatchUp(film, now)).toBe(catchUp);
  expect(progressPercent(film, now)).toBe(percent);
  expect(minutesLeft(film, now)).toBe(minutes);
});

test("a programme whose times can't be read is over, and one that ends as it begins has no progress", () => {
  const now = msAt("10:30");
  // Both comparisons with NaN are false, which ends in past.
  expect(stateAt(programme("10:00", "11:00", { start: "soon", end: "later" }), now)).toBe("past");
  expect(onCatchUp(programme("09:00", "10:00", { catchUpUntil: "soon" }), now)).toBe(false);
  expect(progressPercent(programme("10:00", "10:00"), now)).toBe(0);
});

test("between two changes nothing about a row is different", () => {
  const row = [{ p: film }, { p: programme("11:00", "11:30") }];
  // At 11:10 the last change is 11:00, where the film ends and the next programme starts.
  const changes = ["09:00", "10:00", "10:59", "11:10", "11:30", "21:00"].map((time) =>
    lastChange(row, msAt(time)),
  );
  expect(changes).toEqual([
    Number.NEGATIVE_INFINITY,
    msAt("10:00"),
    msAt("10:00"),
    msAt("11:00"),
    msAt("11:30"),
    msAt("20:00"),
  ]);
});
