import { expect, test } from "vitest";
import { tokens } from "../theme/tokens";
import { inputBox, steady } from "./input-box";

const c = tokens.color;

test.each([
  [{ focused: true, invalid: true }, 3, c.focus],
  [{ invalid: true }, 2, c.danger],
  [{ disabled: true }, 1, c.faint],
])("the border of %o", (state, borderWidth, borderColor) => {
  const box = inputBox(state, c);
  expect(box).toMatchObject({ borderWidth, borderColor });
  expect(box.borderWidth + steady(12, box)).toBe(13);
});
