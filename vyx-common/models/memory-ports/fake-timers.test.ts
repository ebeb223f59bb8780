import { expect, test } from "vitest";
import { createFakeTimers } from "./fake-timers";

test("timers run at their own time, in the order of scheduling", () => {
  const timers = createFakeTimers();
  const runs: string[] = [];
  const run = (name: string) => () => runs.push(`${name}${timers.now()}`);
  timers.every(10, run("a"));
  timers.after(20, run("b"));
  timers.after(0, run("first"));

  timers.advance(0);
  expect(runs).toEqual([]);
  timers.advance(29);
  expect(runs).toEqual(["first1", "a10", "a20", "b20"]);
  timers.advance(1);
  expect(runs.slice(4)).toEqual(["a30"]);
  expect(timers.pending()).toBe(1);
});

test("timers made or cancelled on the way take part", () => {
  const timers = createFakeTimers(100);
  const runs: number[] = [];
  timers.after(5, () => {
    cancel();
    timers.after(5, () => runs.push(timers.now()));
  });
  const cancel = timers.after(8, () => runs.push(0));
  timers.advance(20);
  expect(runs).toEqual([110]);
  expect(timers.now()).toBe(120);
});
