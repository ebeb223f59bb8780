import { expect, it } from "vitest";
import { keepUnchanged } from "./use-unchanged";

it("keeps what is equal and replaces only what differs", () => {
  const before = {
    rails: [
      { id: "a", items: [{ n: 1 }, { n: 2 }] },
      { id: "b", items: [] },
    ],
    title: "x",
  };
  expect(keepUnchanged(before, structuredClone(before))).toBe(before);

  const next = structuredClone(before);
  next.rails[0]?.items.splice(1, 1, { n: 3 });
  const kept = keepUnchanged(before, next);
  expect(kept).toEqual(next);
  expect(kept.rails[0]?.items[0]).toBe(before.rails[0]?.items[0]);
  expect(kept.rails[1]).toBe(before.rails[1]);
});

it.each([
  [[1, 2], [1]],
  [{ a: 1, b: undefined }, { a: 1 }],
  [{ a: 1 }, { b: 1 }],
  [[], {}],
  [null, {}],
])("tells %o from %o", (before, next) => {
  const kept = keepUnchanged(before, next);
  expect(kept).toStrictEqual(next);
});
