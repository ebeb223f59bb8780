/*
 * Checks one whole guide across its channels at once: slots join without gaps or overlaps, and its
 * edges fall on local midnight. A second guide, built two days later, must agree where the two
 * fortnights overlap.
 */
import { expect, test } from "vitest";
import { guideAround } from "./guide";

const guide = guideAround("2026-03-10", (slug) => slug);
const channels = Object.values(guide.channels);

test("every channel is on air from the first minute of the fortnight to the last", () => {
  expect(Date.parse(guide.to) - Date.parse(guide.from)).toBe(14 * 24 * 3_600_000);
  for (const slots of channels) {
    expect(slots[0]?.start).toBe(guide.from);
    expect(slots.at(-1)?.end).toBe(guide.to);
    for (const [at, slot] of slots.entries()) {
      expect(Date.parse(slot.end)).toBeGreaterThan(Date.parse(slot.start));
      if (at > 0) expect(slot.start).toBe(slots[at - 1]?.end);
    }
  }
});

test("days begin at midnight in the guide's zone", () => {
  expect(guide.from).toBe("2026-03-05T20:00:00Z");
  expect(channels.every((slots) => slots.some(({ start }) => start === "2026-03-09T20:00:00Z"))).toBe(true);
});

test("a programme keeps its id, name and hour when the guide is built another day", () => {
  const later = Object.values(guideAround("2026-03-12", (slug) => slug).channels).flat();
  const byId = new Map(later.map((slot) => [slot.id, slot]));
  // The later guide begins at 2026-03-07T20:00:00Z, so this start lies inside both. Comparing text
  // works because these instants share one fixed format that sorts by time.
  const shared = channels.flat().filter(({ start }) => start >= "2026-03-08T20:00:00Z");
  expect(shared.length).toBeGreaterThan(1000);
  for (const slot of shared) expect(byId.get(slot.id)).toEqual(slot);
});
