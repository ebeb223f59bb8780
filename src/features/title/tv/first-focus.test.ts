import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { setDevice } from "../../../../toolkit-web/device";
import type { FocusView } from "../../../tv/focus-target";
import { createFirstFocus } from "./first-focus";

beforeEach(() => {
  vi.useFakeTimers();
  setDevice("tv");
});
afterEach(() => void vi.useRealTimers());

it("asks for the first control until it has focus, and for no other", () => {
  const asked: string[] = [];
  const control = (name: string) => ({ requestTVFocus: () => asked.push(name) }) as unknown as FocusView;
  const focus = createFirstFocus();
  focus.ask(null);
  focus.ask(control("play"));
  focus.ask(control("other"));
  expect(asked).toEqual(["play"]);
  vi.advanceTimersByTime(100);
  focus.took();
  vi.advanceTimersByTime(5000);
  expect(asked).toEqual(["play", "play", "play"]);
});
