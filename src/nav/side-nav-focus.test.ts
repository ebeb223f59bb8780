import { expect, test, vi } from "vitest";
import { handOffFocus, navFocusAfterBlur } from "./side-nav-focus";

test.each([
  { last: "card", initial: "play", takes: true, calls: ["focus card"], done: true },
  { last: "card", initial: "play", takes: false, calls: ["focus card", "forget", "until play"], done: true },
  { last: "card", initial: "play", lastFailed: true, calls: ["forget", "until play"], done: true },
  { last: "card", lastFailed: true, calls: ["forget"], done: false },
  { calls: [], done: false },
])("hands focus over: $calls", ({ last, initial, lastFailed = false, takes = true, calls, done }) => {
  const log = vi.fn();
  const answer = handOffFocus<string>({
    last,
    initial,
    lastFailed,
    focus(control) {
      log(`focus ${control}`);
      return takes;
    },
    focusUntil: (control) => log(`until ${control}`),
    forget: () => log("forget"),
  });
  expect(answer).toBe(done);
  expect(log.mock.calls.flat()).toEqual(calls);
});

test("an item that reports its blur late leaves the next one focused", () => {
  expect(navFocusAfterBlur(2, 3)).toBe(2);
  expect(navFocusAfterBlur(2, 2)).toBeNull();
});
