import type { LocalFirstStore } from "../local-first";
import { type RowContent, type ServedRow, withItems } from "./row-items";

type Marks = Pick<LocalFirstStore, "has" | "entry" | "items" | "isForgotten">;

/** The service returns the newest entries first: a mark older than the last of them is on a later page. */
function isOnLaterPage({ items, total = items.length }: ServedRow, marks: Marks): (id: string) => boolean {
  const markedAt = (id: string) => Date.parse(marks.entry("myList", id)?.at ?? "");
  const known = items.filter(({ id }) => marks.has("myList", id)).map(({ id }) => markedAt(id));
  const isWhole = total <= items.length || known.length === 0;
  const oldest = isWhole ? Number.NEGATIVE_INFINITY : Math.min(...known);
  return (id) => markedAt(id) < oldest;
}

function withOwnMarks(row: ServedRow, marks: Marks): RowContent {
  const kept = row.items.filter(({ id }) => marks.has("myList", id) || !marks.entry("myList", id));
  const shown = new Set(kept.map(({ id }) => id));
  const isElsewhere = isOnLaterPage(row, marks);
  const own = marks
    .items("myList")
    .filter((id) => !shown.has(id) && !isElsewhere(id))
    .flatMap((id) => marks.entry("myList", id)?.card ?? []);
  return withItems(row, [...own, ...kept]);
}

/** A row of the service as this device sees it, with what it hasn't sent yet. */
export function withLocalModel(tab: string, row: ServedRow, marks: Marks): RowContent {
  if (tab === "list") return withOwnMarks(row, marks);
  if (tab !== "continue") return withItems(row, row.items);
  return withItems(
    row,
    row.items.filter(({ id, episode }) => !marks.isForgotten(episode?.id ?? id)),
  );
}
