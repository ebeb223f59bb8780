import type { PersonalRowItem } from "../content";
import { type RowContent, withItemAt, withItems, withoutItem } from "./row-items";

/** The viewer's edit to an item of a row: removed, or restored to its place. */
export type RowEdit = "removed" | { item: PersonalRowItem; index: number };

/** By item id. */
export type RowEdits = ReadonlyMap<string, RowEdit>;

/** A row that was read before the service knew of the edits, as the viewer left it. */
export const withEdits = (row: RowContent, edits: RowEdits): RowContent =>
  [...edits].reduce((edited, [id, edit]) => {
    const { items } = edited;
    return withItems(
      edited,
      edit === "removed" ? withoutItem(items, id).items : withItemAt(items, edit.item, edit.index),
    );
  }, row);
