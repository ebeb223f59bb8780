import { expect, test } from "vitest";
import { actionForEvent, digitForEvent } from "./remote-action";

test.each([
  ["right", "up", "focusRight"],
  ["right", "down", null],
  ["right", undefined, null],
  ["longRight", "down", "focusRight"],
  ["longRight", "up", null],
  ["rewind", "up", "seekBackward"],
  ["longFastForward", "down", "seekForward"],
  ["channelUp", "up", "channelUp"],
  ["back", "up", "back"],
  ["longSelect", "down", null],
  ["longPlayPause", "down", null],
  ["menu", "up", null],
  ["digit7", "up", null],
] as const)("%s at key %s is the action %s", (kind, edge, action) => {
  expect(actionForEvent({ kind, edge })).toBe(action);
});

test.each([
  ["digit7", "up", "7"],
  ["digit7", "down", null],
  ["digit12", "up", null],
  ["digit", "up", null],
  ["right", "up", null],
] as const)("%s at key %s is the digit %s", (kind, edge, digit) => {
  expect(digitForEvent({ kind, edge })).toBe(digit);
});
