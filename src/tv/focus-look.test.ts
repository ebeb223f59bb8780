import { expect, test } from "vitest";
import { focusLift, focusLook } from "./focus-look";

test("focus enlarges every kind and marks each in its own way", () => {
  const enlarged = { transform: [{ scale: 1.06 }], zIndex: 1 };
  expect(focusLook("button", true)).toEqual({ container: enlarged });
  expect(focusLook("filled", true)).toEqual({
    container: { ...enlarged, backgroundColor: "#8fa9cf" },
    content: "#151311",
  });
  expect(focusLook("card", true).container).toMatchObject({
    ...enlarged,
    transformOrigin: "top",
    backgroundColor: "#2f2a27",
    elevation: 8,
  });
  expect(focusLook("card", false)).toEqual({ container: {} });
  expect(focusLift(false)).toEqual({});
});
