import { expect, test } from "vitest";
import { safeFrame } from "./safe-frame";

test.each([
  [960, 540, 48, 32],
  [1280, 720, 64, 43],
  [3840, 2160, 192, 128],
])("a window of %s × %s keeps %s and %s free", (width, height, x, y) => {
  expect(safeFrame({ width, height })).toEqual({ x, y });
});
