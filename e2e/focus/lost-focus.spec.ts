import { expect, test } from "./focus-page";

test("a neighbour takes over from a card that goes away", async ({ open }) => {
  const { press, control, expectFocus } = await open("vanishing");
  await expectFocus("busy");
  await press("ArrowDown", "ArrowRight", "ArrowRight", "Enter");
  await expect(control("card2")).toHaveCount(0);
  await expectFocus("card3");
  await press("ArrowRight", "ArrowRight", "Enter");
  await expect(control("card5")).toHaveCount(0);
  await expectFocus("card4");
});

test("a control that is only disabled keeps focus", async ({ open }) => {
  const { press, control, expectFocus } = await open("vanishing");
  await expectFocus("busy");
  await press("Enter");
  await expect(control("busy")).toHaveAttribute("aria-disabled", "true");
  await press("ArrowDown");
  await expectFocus("card0");
  await press("ArrowUp");
  await expectFocus("busy");
});

test("a menu that may not hold focus any more hands it to the content", async ({ open }) => {
  const { press, expectFocus } = await open("menu");
  await expectFocus("menu1");
  await press("ArrowRight", "ArrowDown", "ArrowLeft");
  await expectFocus("menu1");
  await press("Enter");
  await expectFocus("middle0");
  await press("ArrowLeft");
  await expectFocus("middle0");
});

test("a hidden tab takes no focus, and whoever hides it has to move focus on", async ({ open, page }) => {
  const { press, control, expectFocus } = await open("tabs");
  await expectFocus("tab0");
  await press("Enter");
  await expect(control("tab1")).toBeVisible();
  await page.waitForTimeout(200);
  await expect(page.locator("*:focus")).toHaveCount(0);
  await press("ArrowDown");
  await expectFocus("tab1");
  await press("ArrowUp");
  await expectFocus("tab1");
  await press("ArrowRight");
  await expectFocus("inside1");
});
