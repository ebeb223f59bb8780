import { expect, test } from "vitest";
import { createKeyEdges, KEY_DOWN, KEY_UP, remoteKind } from "./remote-keys";

test("a short press speaks at both edges", () => {
  const edges = createKeyEdges();
  expect(edges.press("right", false)).toEqual({
    isRepeat: false,
    event: { eventType: "right", eventKeyAction: KEY_DOWN },
  });
  expect(edges.release("right")).toEqual({ eventType: "right", eventKeyAction: KEY_UP });
  expect(edges.release("right")).toBeNull();
});

test("a held key speaks at each repeat and never as a short press", () => {
  const edges = createKeyEdges();
  edges.press("right", false);
  const repeat = { isRepeat: true, event: { eventType: "longRight", eventKeyAction: KEY_DOWN } };
  expect([edges.press("right", true), edges.press("right", true)]).toEqual([repeat, repeat]);
  expect(edges.release("right")).toEqual({ eventType: "longRight", eventKeyAction: KEY_UP });
});

test("a key without a held kind stays itself", () => {
  const edges = createKeyEdges();
  edges.press("5", false);
  expect(edges.press("5", true)).toEqual({ isRepeat: true, event: null });
  expect(edges.release("5")).toEqual({ eventType: "5", eventKeyAction: KEY_UP });
});

test("the rest of a press that began elsewhere is nothing", () => {
  const edges = createKeyEdges();
  expect(edges.press("select", true)).toBeNull();
  expect(edges.release("select")).toBeNull();
});

test("only the remote control's keys have a kind", () => {
  const kinds = ["ArrowUp", "Enter", "Escape", "Backspace", " ", "p", "PageUp", "7", "a"].map(remoteKind);
  expect(kinds).toEqual(["up", "select", "back", "back", "playPause", "playPause", "channelUp", "7", null]);
});
