import { expect, it } from "vitest";
import { chunkKeys, toChange } from "./sync-records";

it("groups keys by the length of the query", () => {
  const keys = Array.from({ length: 400 }, (_, index) => `${index}`.padEnd(36, "-"));
  expect(chunkKeys(keys).map((group) => group.length)).toEqual([270, 130]);
  expect(chunkKeys(["12345", "1", "23", "4567"], 4)).toEqual([["12345"], ["1", "23"], ["4567"]]);
  expect(chunkKeys([])).toEqual([]);
});

it("sends what the service knows of a change, and nothing else", () => {
  const item = {
    key: "k",
    itemId: "e1",
    baseVersion: 2,
    at: "now",
    state: "queued",
    fromGuest: true,
  } as const;
  const change = { key: "k", itemId: "e1", baseVersion: 2, at: "now" };
  const position = { positionSec: 5, durationSec: 9, titleId: "t1" };
  expect(toChange({ ...item, kind: "like", op: "add" })).toEqual({ ...change, kind: "like", op: "add" });
  expect(toChange({ ...item, kind: "progress", op: "set", ...position })).toEqual({
    ...change,
    kind: "progress",
    op: "set",
    ...position,
  });
  expect(toChange({ ...item, kind: "progress", op: "remove", ...position })).toEqual({
    ...change,
    kind: "progress",
    op: "remove",
  });
});
