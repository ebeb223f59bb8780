import { expect, test } from "./focus-page";

test("a field's keys are its own while it is edited", async ({ open, page }) => {
  const { press, control, expectFocus } = await open("fields");
  await expectFocus("before");
  await press("5", "ArrowDown", "Enter");
  await page.keyboard.type("p12");
  await press("Backspace", "ArrowLeft", "ArrowDown");
  await expect(control("text")).toHaveText("p1");
  await press("Escape");
  await expectFocus("field");
  await expect(control("heard")).toHaveText("5 down select");
  await press("ArrowDown", "ArrowUp");
  await expectFocus("field");
  await page.keyboard.type("23");
  await expect(control("text")).toHaveText("p123");
  await press("Enter", "ArrowDown");
  await expectFocus("after");
  await expect(control("heard")).toHaveText("5 down select down up down");
});
