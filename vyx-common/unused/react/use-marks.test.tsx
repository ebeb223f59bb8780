import { act } from "react";
import { expect, it, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import type { TitleItem } from "../../models/content";
import type { LocalFirstStore } from "../../models/local-first";
import { createListeners } from "../../models/ports";
import { LocalFirstProvider } from "../../react/local-first-provider";
import { useLike, useMyList } from "./use-marks";

function createStore() {
  const marks = new Set<string>();
  const changes = createListeners();
  const setMark = vi.fn((kind: string, id: string, isIn: boolean) => {
    marks[isIn ? "add" : "delete"](`${kind} ${id}`);
    changes.emit();
  });
  const setOwner = vi.fn(async () => {});
  const has = (kind: string, id: string) => marks.has(`${kind} ${id}`);
  const store = {
    has,
    setMark,
    setOwner,
    subscribe: changes.add,
  } as Partial<LocalFirstStore> as LocalFirstStore;
  return { store, setMark, setOwner };
}

const card = { id: "t1" } as TitleItem;
let listed: ReturnType<typeof useMyList>;
let liked: ReturnType<typeof useLike>;

function Screen() {
  listed = useMyList("t1", card);
  liked = useLike("t1");
  return null;
}

it("follows the marks of one title, and keeps its card with the list", async () => {
  const { store, setMark, setOwner } = createStore();
  const tree = (profileId?: string | null) => (
    <LocalFirstProvider store={store} profileId={profileId}>
      <Screen />
    </LocalFirstProvider>
  );
  const { rerender } = await render(tree());
  await act(async () => listed.set(true));
  expect([listed.on, liked.on]).toEqual([true, false]);
  expect(setMark).toHaveBeenCalledWith("myList", "t1", true, card);

  expect(setOwner).not.toHaveBeenCalled();
  await rerender(tree(null));
  expect(setOwner).toHaveBeenCalledWith(null);
});
