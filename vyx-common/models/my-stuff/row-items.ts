import type { PersonalRow } from "../content";

export type ServedRow = Pick<PersonalRow, "items" | "total">;

/** The entries of a personal row, and how many the service holds. */
export type RowContent = Required<ServedRow>;

interface Identified {
  id: string;
}

/** `index` is where the item stood, -1 when it wasn't there. */
export function withoutItem<Item extends Identified>(items: readonly Item[], id: string) {
  const index = items.findIndex((item) => item.id === id);
  return { items: items.filter((_, at) => at !== index), index };
}

export function withItemAt<Item extends Identified>(
  items: readonly Item[],
  item: Item,
  index: number,
): readonly Item[] {
  if (items.some(({ id }) => id === item.id)) return [...items];
  const at = Math.max(0, index);
  return [...items.slice(0, at), item, ...items.slice(at)];
}

/** `total` follows the number of items that came or went. */
export function withItems(
  { items: before, total = before.length }: ServedRow,
  items: RowContent["items"],
): RowContent {
  return { items, total: Math.max(0, total + items.length - before.length) };
}

export const withoutPending = (
  items: RowContent["items"],
  total: number | undefined,
  pending: ReadonlySet<string>,
): RowContent =>
  withItems(
    { items, total },
    items.filter(({ id }) => !pending.has(id)),
  );
