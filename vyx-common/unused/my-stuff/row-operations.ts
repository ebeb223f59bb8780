import type { LocalFirstStore } from "../../models/local-first";
import { type CardRemoval, ROW_LIMIT } from "../../models/my-stuff/card-removal";
import { type MyStuffTabKey, tabOf } from "../../models/my-stuff/my-stuff-tabs";
import {
  type RowContent,
  withItemAt,
  withItems,
  withoutItem,
  withoutPending,
} from "../../models/my-stuff/row-items";
import { withLocalModel } from "../../models/my-stuff/with-local-model";
import type { ApiClient } from "../../models/service";

export interface MyStuffRow extends RowContent {
  tab: MyStuffTabKey;
}

interface LoadOptions {
  signal?: AbortSignal;
  /** My list only. */
  sort?: string;
  /** Items whose removal the service hasn't responded to yet. */
  pending?: ReadonlySet<string>;
  local?: LocalFirstStore;
}

export async function loadRow(
  api: Pick<ApiClient, "getPersonalRow">,
  tab: MyStuffTabKey,
  { signal, sort, pending = new Set(), local }: LoadOptions = {},
): Promise<MyStuffRow> {
  const { items, total } = await api.getPersonalRow(tabOf(tab).rowKey, signal, {
    limit: ROW_LIMIT,
    ...(tab === "list" && sort && { sort }),
  });
  const row = withoutPending(items, total, pending);
  return { tab, ...(local ? withLocalModel(tab, row, local) : row) };
}

export async function removeCard(
  api: Pick<ApiClient, "removeRowItem">,
  row: MyStuffRow,
  id: string,
): Promise<{ state: MyStuffRow; removal: CardRemoval | null }> {
  const { tab } = row;
  const { items, index } = withoutItem(row.items, id);
  const card = row.items[index];
  if (!card) return { state: row, removal: null };
  const removed = await api.removeRowItem(tabOf(tab).rowKey, id);
  return {
    state: { tab, ...withItems(row, items) },
    removal: { tab, card, index, ...(removed ? { removed } : {}) },
  };
}

export async function undoRemoval(
  api: Pick<ApiClient, "restoreRowItem">,
  row: MyStuffRow,
  { tab, card, index, removed }: CardRemoval,
): Promise<MyStuffRow> {
  await api.restoreRowItem(tabOf(tab).rowKey, card.id, removed);
  return row.tab === tab ? { tab, ...withItems(row, withItemAt(row.items, card, index)) } : row;
}
