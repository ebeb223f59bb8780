import { expect, it } from "vitest";
import { createPendingIntentStore } from "./pending-intent-store";

function store(text?: string) {
  const items = new Map(text === undefined ? [] : [["pending-intent", text]]);
  return createPendingIntentStore({
    get: async (key) => items.get(key) ?? null,
    set: async (key, value) => void items.set(key, value),
    remove: async (key) => void items.delete(key),
  });
}

it("gives an intent once, to whom it belongs", async () => {
  const intents = store();
  await intents.save("like", "t1", "/title/t1");
  expect(await intents.peek()).toEqual({ feature: "like", targetId: "t1", returnTo: "/title/t1" });
  expect(await intents.consume("myList", "t1")).toBe(false);
  expect(await intents.consume("like", "t2")).toBe(false);
  expect(await intents.consume("like")).toBe(true);
  expect(await intents.peek()).toBeNull();
});

it.each([
  ["{", null],
  ["null", null],
  ['{"feature":1}', null],
  ['{"feature":"like","targetId":2,"returnTo":{}}', { feature: "like" }],
])("reads %s as %o", async (text, intent) => {
  expect(await store(text).peek()).toEqual(intent);
});
