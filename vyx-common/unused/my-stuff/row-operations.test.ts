import { expect, it, vi } from "vitest";
import type { PersonalRowItem } from "../../models/content";
import { loadRow, type MyStuffRow, removeCard, undoRemoval } from "./row-operations";

const items = ["a", "b", "c"].map((id) => ({ id }) as PersonalRowItem);
const row: MyStuffRow = { tab: "continue", items, total: 7 };
const idsOf = ({ items }: Pick<MyStuffRow, "items">) => items.map(({ id }) => id).join("");

it("reads a row without what is being removed", async () => {
  const getPersonalRow = vi.fn(async () => ({ items, total: 7 }));
  const loaded = await loadRow({ getPersonalRow }, "continue", { sort: "az", pending: new Set(["b"]) });
  expect(getPersonalRow).toHaveBeenCalledWith("continue", undefined, { limit: 100 });
  expect([idsOf(loaded), loaded.total]).toEqual(["ac", 6]);
});

it("takes an entry out once the service agrees, and puts it back where it was", async () => {
  const api = { removeRowItem: vi.fn(async () => ({ token: 1 })), restoreRowItem: vi.fn(async () => {}) };
  const { state, removal } = await removeCard(api, row, "b");
  expect([idsOf(state), state.total]).toEqual(["ac", 6]);
  if (!removal) throw new Error("Nothing to undo");
  expect(await undoRemoval(api, state, removal)).toEqual(row);
  expect(api.restoreRowItem).toHaveBeenCalledWith("continue", "b", { token: 1 });
  const other: MyStuffRow = { ...row, tab: "list" };
  expect(await undoRemoval(api, other, removal)).toBe(other);

  expect(await removeCard(api, row, "gone")).toEqual({ state: row, removal: null });
  expect(api.removeRowItem).toHaveBeenCalledOnce();
  api.removeRowItem.mockRejectedValue(new Error("500"));
  await expect(removeCard(api, row, "a")).rejects.toThrow("500");
});
