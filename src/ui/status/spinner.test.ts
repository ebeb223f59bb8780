import { expect, test } from "vitest";
import { spinnerBox } from "./spinner";

test.each([
  [5, 1, 2, 5],
  [20, 2, 9, 20],
  [24, 2, 11, 24],
  [48, 5, 21, 47],
  [96, 10, 43, 96],
])("a spinner of %i lies on whole pixels", (size, gap, tile, side) => {
  expect(spinnerBox(size)).toMatchObject({ gap, tile, side });
});
