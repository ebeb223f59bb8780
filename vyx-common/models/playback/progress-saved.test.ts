import { expect, it } from "vitest";
import { onProgressSaved, progressSaved } from "./progress-saved";

it("calls each listener once, in the order they were added, until it is removed", () => {
  const calls: string[] = [];
  const first = () => {
    calls.push("first");
    removeSecond();
  };
  const second = () => void calls.push("second");
  const removeFirst = onProgressSaved(first);
  const removeSecond = onProgressSaved(second);
  onProgressSaved(first);
  progressSaved();
  expect(calls).toEqual(["first", "second"]);
  progressSaved();
  expect(calls).toEqual(["first", "second", "first"]);
  removeFirst();
  progressSaved();
  expect(calls).toHaveLength(3);
});
