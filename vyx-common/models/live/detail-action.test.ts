import { expect, test } from "vitest";
import { detailAction } from "./detail-action";
import { msAt, programme } from "./guide.fixture";

const shown = programme("10:00", "11:00", { catchUpUntil: "2026-03-10T20:00:00Z" });

test.each([
  ["10:30", true, true, { kind: "watch", startOver: true }],
  ["10:30", true, false, { kind: "watch", startOver: false }],
  ["12:00", true, true, { kind: "catchup" }],
  ["21:00", true, true, { kind: "none" }],
  ["09:00", true, true, { kind: "remind", set: true }],
  ["09:00", false, true, { kind: "none" }],
])("at %s, with reminders %s and start over %s", (time, remindersOn, startOverOn, action) => {
  expect(detailAction(shown, msAt(time), true, remindersOn, startOverOn)).toEqual(action);
});
