import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { noteRemoteKey } from "../tv/remote";
import { createLeaveRail } from "./leave-rail";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function setUp({ focused = [true, true], answers = [true, true] } = {}) {
  const handOff = vi.fn((_tab: string, _lastFailed?: boolean) => answers.shift() ?? false);
  const onFailed = vi.fn();
  const isOutside = () => focused.shift() ?? false;
  return { leaving: createLeaveRail({ isOutside, handOff, onFailed }), handOff, onFailed };
}

test.each([
  { name: "the engine moved focus itself", focused: [false], hands: [], fails: 0 },
  { name: "the tab took focus", focused: [true, false], hands: [["Live"]], fails: 0 },
  { name: "the tab has nothing to focus", answers: [false], hands: [["Live"]], fails: 1 },
  { name: "the control didn't take focus", hands: [["Live"], ["Live", true]], fails: 0 },
  { name: "nothing took focus", answers: [true, false], hands: [["Live"], ["Live", true]], fails: 1 },
  { name: "the viewer pressed a key since", key: true, hands: [["Live"]], fails: 0 },
])("leaving the rail when $name", ({ key, hands, fails, ...world }) => {
  const { leaving, handOff, onFailed } = setUp(world);
  leaving.start("Home");
  leaving.start("Live");
  vi.advanceTimersByTime(100);
  if (key) noteRemoteKey();
  vi.advanceTimersByTime(400);
  expect(handOff.mock.calls).toEqual(hands);
  expect(onFailed).toHaveBeenCalledTimes(fails);
  expect(leaving.isStuck()).toBe(fails > 0);
});
