import { expect, it } from "vitest";
import type { PersonalRowItem, TitleItem } from "../content";
import { withLocalModel } from "./with-local-model";

const title = (id: string) => ({ id }) as PersonalRowItem;

/** Marks by id: the day they were made on, "-" in front when the title is out. A capital says that it has a card. */
function marksOf(days: Readonly<Record<string, number>>, forgotten: readonly string[] = []) {
  const entry = (_: string, id: string) => {
    const day = days[id];
    if (day === undefined) return undefined;
    const card = id === id.toUpperCase() ? (title(id) as TitleItem) : undefined;
    return {
      in: day > 0,
      version: 1,
      at: `2026-03-${String(Math.abs(day)).padStart(2, "0")}T10:00:00Z`,
      card,
    };
  };
  return {
    entry,
    has: (kind: string, id: string) => entry(kind, id)?.in ?? false,
    items: () =>
      Object.keys(days)
        .filter((id) => (days[id] ?? 0) > 0)
        .sort((one, other) => (days[other] ?? 0) - (days[one] ?? 0)),
    isForgotten: (id: string) => forgotten.includes(id),
  };
}

it.each([
  [
    "puts what was marked here first, without what was marked out",
    { B: -3, C: 2, d: 4 },
    ["A", "B"],
    7,
    "CA",
    7,
  ],
  ["leaves marks of later pages where they are", { A: 9, B: 8, C: 7, N: 10 }, ["A", "B"], 130, "NAB", 131],
  ["knows that nothing is on a later page of a whole row", { A: 9, B: 8, C: 7 }, ["A", "B"], 2, "CAB", 3],
])("%s", (_, days, items, total, shown, shownTotal) => {
  const row = withLocalModel("list", { items: items.map(title), total }, marksOf(days));
  expect([row.items.map(({ id }) => id).join(""), row.total]).toEqual([shown, shownTotal]);
});

it("leaves out what the viewer forgot on this device, by its episode", () => {
  const items = [{ ...title("X"), episode: { id: "E", seasonNumber: 1, number: 1, name: "" } }, title("Y")];
  const marks = marksOf({}, ["E"]);
  expect(withLocalModel("continue", { items, total: 2 }, marks)).toEqual({ items: [title("Y")], total: 1 });
  expect(withLocalModel("history", { items, total: 2 }, marks).items).toBe(items);
});
