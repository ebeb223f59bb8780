import { expect, test } from "vitest";
import { tokens } from "./tokens";

test("the library's tokens keep their values under the application's names", () => {
  expect(tokens.color.tilePlum).toBe("#b394b6");
  expect(tokens.colorLight.onAccentSoft).toBe("#83492a");
  expect(tokens.size.cardWPortraitTv).toBe(240);
  expect(tokens.typography.ar_rail_title).toMatchObject({ fontSize: 20, lineHeight: 32, family: "arabic" });
  expect(tokens.motion.easing.tvFocus).toEqual([0.25, 0.1, 0.25, 1]);
  expect(tokens.scale.tvFocus).toBe(1.06);
  expect(tokens.shadow.float.light).toEqual({
    offsetX: 0,
    offsetY: 8,
    blur: 24,
    color: "rgba(30,26,22,0.14)",
  });
  expect(Object.keys(tokens.color)).toHaveLength(38);
  expect(Object.keys(tokens.typography)).toHaveLength(28);
});
