import "../../brand/pandovira";
import { expect, test } from "vitest";
import { launchSchedule } from "./launch-schedule";

test("the mark builds in within the budget; with reduced motion it stands at once", () => {
  expect(launchSchedule(false)).toEqual({
    tiles: [
      { delay: 0, duration: 320 },
      { delay: 80, duration: 320 },
      { delay: 160, duration: 320 },
    ],
    copper: { delay: 280, duration: 320 },
    wordmark: { delay: 200, duration: 400 },
    buildInMs: 600,
    exitMs: 200,
  });
  const { copper, buildInMs, exitMs } = launchSchedule(true);
  expect({ copper, buildInMs, exitMs }).toEqual({
    copper: { delay: 0, duration: 0 },
    buildInMs: 0,
    exitMs: 120,
  });
});
