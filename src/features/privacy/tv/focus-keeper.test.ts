import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setDevice } from "../../../../toolkit-web/device";
import type { FocusView } from "../../../tv/focus-target";
import { createFocusKeeper } from "./focus-keeper";

type Key = "accept" | "reject" | "manage";

beforeEach(() => {
  setDevice("tv");
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** A row on show for a second, with focus on its last control. */
function openPanel() {
  const keeper = createFocusKeeper<Key>("manage");
  const asked: string[] = [];
  let start = Date.now();

  /** Focus moves, whoever moves it; null for a control outside the panel. */
  function move(to: Key | null) {
    const from = keeper.current();
    if (to) keeper.took(to);
    if (from) keeper.lost(from);
  }
  for (const key of ["accept", "reject", "manage"] as const) {
    const requestTVFocus = () => {
      asked.push(`${key} ${Date.now() - start}`);
      move(key);
    };
    keeper.ref(key)({ requestTVFocus } as unknown as FocusView);
  }
  keeper.show("manage");
  vi.advanceTimersByTime(1000);
  expect(asked.splice(0)).toEqual(["manage 0"]);
  start = Date.now();
  return { keeper, asked, move, pass: (ms: number) => vi.advanceTimersByTime(ms) };
}

test("focus that leaves the panel comes back to where it was", () => {
  const { keeper, asked, move, pass } = openPanel();
  move("reject");
  pass(200);
  move(null);
  pass(5000);
  expect(asked).toEqual(["reject 280"]);
  expect(keeper.current()).toBe("reject");
});

test("focus that moves within the panel, or leaves with it, is left alone", () => {
  const { keeper, asked, move, pass } = openPanel();
  move("accept");
  pass(5000);
  move(null);
  keeper.stop();
  pass(5000);
  expect(asked).toEqual([]);
});

test("a press moves focus along the row where the engine doesn't", () => {
  const { keeper, asked, move, pass } = openPanel();
  keeper.along("manage", "reject");
  pass(1000);
  expect(asked).toEqual(["reject 150"]);
  expect(keeper.pressedFrom()).toBe("reject");

  keeper.along("reject", "accept");
  move("accept");
  pass(1000);
  expect(asked).toHaveLength(1);
});

test.each([
  ["a quick press", 50, "manage"],
  ["a slow press", 400, "manage"],
  ["a later press", 600, "reject"],
])("%s counts from where focus was when the key went down, whatever the time of day", (_, ms, from) => {
  const { keeper, move } = openPanel();
  move("reject");
  vi.setSystemTime(0);
  vi.advanceTimersByTime(ms);
  expect(keeper.pressedFrom()).toBe(from);
});
