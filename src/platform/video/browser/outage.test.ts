import { expect, it } from "vitest";
import { createOutage } from "./outage";

it("waits ten seconds for the end of an outage, and as long for that of the next", () => {
  const failed = createOutage();
  const seconds = [3, 7, 12, 13, 40, 45];
  expect(seconds.map((sec) => failed(sec * 1000))).toEqual([true, true, true, false, true, true]);
});
