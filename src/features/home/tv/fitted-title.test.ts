import { expect, it } from "vitest";
import { fittedTitle } from "./fitted-title";

const box = { fontSize: 80, lineHeight: 84, letterSpacing: -1.6 };

it("makes a long title smaller, down to half", () => {
  expect(fittedTitle("Nour", 760, box, "en")).toEqual(box);
  const long = fittedTitle("Captain Noora and the Tin Whale", 960, box, "en");
  expect(long.fontSize).toBeLessThan(60);
  expect(fittedTitle("x".repeat(200), 960, box, "en").fontSize).toBe(40);
});

it("gives Arabic letters room above and below", () => {
  expect(fittedTitle("نور", 760, box, "ar")).toEqual({ fontSize: 80, lineHeight: 104, letterSpacing: 0 });
});
