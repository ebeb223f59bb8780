import { describe, expect, it } from "vitest";
import { chapterSegments } from "./chapter-segments";

describe("chapter segments", () => {
  const chapters = (...starts: number[]) => starts.map((startSec) => ({ startSec, name: `at ${startSec}` }));
  const segments = (starts: number[], durationSec = 1800) =>
    chapterSegments(chapters(...starts), durationSec).map(({ startSec, endSec, name }) => [
      startSec,
      endSec,
      name,
    ]);

  it("cover the whole title without gaps", () => {
    expect(segments([600, 0, 600, 9999, -1, Number.NaN])).toEqual([
      [0, 600, "at 0"],
      [600, 1800, "at 600"],
    ]);
    expect(segments([300])).toEqual([
      [0, 300, ""],
      [300, 1800, "at 300"],
    ]);
    expect([segments([0], 0), segments([0], Number.POSITIVE_INFINITY)]).toEqual([[], []]);
  });
});
