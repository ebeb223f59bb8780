import { expect, test } from "./focus-page";

test("a field's keys are its own while it is edited", async ({ open, page }) => {
  const { press, control, expectFocus } = await open("fields");
  await expectFocus("before");
  await press("ArrowDown", "5");
  await expectFocus("field");
  await expect(control("text")).toHaveText("");
  await press("Enter");
  await page.keyboard.type("p12");
  await press("Backspace", "ArrowLeft", "ArrowDown");
  await expect(control("text")).toHaveText("p1");
  await expect(control("heard")).toHaveText("down 5 select");
  await press("Escape");
  await expectFocus("field");
  await expect(control("heard")).toHaveText("down 5 select");
  await press("ArrowDown");
  await expectFocus("after");
});
