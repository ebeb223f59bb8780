import { expect, test } from "vitest";
import { tokens } from "../theme/tokens";
import { type ButtonKind, buttonLook } from "./button-look";

const c = tokens.color;
const PLAIN: ButtonKind = {
  variant: "primary",
  size: "md",
  disabled: false,
  busy: false,
  danger: false,
  glass: false,
  iconOnly: false,
};
const look = (kind: Partial<ButtonKind>) => buttonLook({ ...PLAIN, ...kind }, c);

test("a disabled button is grey, unless it is busy", () => {
  expect(look({ disabled: true })).toMatchObject({ background: c.surface, content: c.faint, border: c.line });
  expect(look({ disabled: true, busy: true })).toMatchObject({ background: c.brand, content: c.onBrand });
  expect(look({ disabled: true, variant: "veil" }).radius).toBe(22);
});

test("danger colours what would be in ink", () => {
  expect(look({ variant: "ghost", danger: true })).toMatchObject({
    background: "transparent",
    content: c.danger,
  });
  expect(look({ danger: true }).content).toBe(c.onBrand);
});

test("a glass button is round, and its secondary look a veil", () => {
  expect(look({ glass: true })).toMatchObject({ background: c.brand, radius: 22 });
  expect(look({ glass: true, variant: "secondary" })).toEqual(look({ variant: "veil" }));
  expect(look({ glass: true, variant: "ghost" })).toEqual(look({ variant: "ghost" }));
});

test("the focus ring is seen on every variant", () => {
  for (const variant of ["primary", "secondary", "ghost", "danger", "spotlight", "veil"] as const) {
    const { ring, background } = look({ variant });
    expect(ring).not.toBe(background);
  }
});
