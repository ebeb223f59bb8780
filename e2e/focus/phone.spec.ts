import { expect, test } from "./focus-page";

test.use({ viewport: { width: 400, height: 800 }, hasTouch: true });

const PHONE = "&device=phone";

test("a phone leaves the keys to the browser, for as long as the tab is open", async ({ open, page }) => {
  const { press, control, expectFocus } = await open("fields", PHONE);
  await control("field").click();
  await page.keyboard.type("p1");
  await press("ArrowDown", "Tab");
  await expectFocus("after");
  await expect(control("text")).toHaveText("p1");
  await open("fields");
  await press("ArrowDown");
  await expect(control("heard")).toHaveText("");
});

test("an Arabic list is swiped from its start, rests at a card and holds only those near", async ({
  open,
  page,
}) => {
  await page.addInitScript(() => localStorage.setItem("toolkit.direction", "allowed forced"));
  const { control } = await open("swipes", PHONE);
  await expect(control("item0")).toBeInViewport({ ratio: 1 });
  const touch = await page.context().newCDPSession(page);
  const send = (type: string, x?: number) =>
    touch.send("Input.dispatchTouchEvent", {
      type: type as "touchStart",
      touchPoints: x === undefined ? [] : [{ x, y: 40 }],
    });
  await send("touchStart", 20);
  for (let x = 40; x <= 380; x += 20) await send("touchMove", x);
  await send("touchEnd");
  await expect(control("item0")).not.toBeInViewport();
  const fromStart = () =>
    control("list").evaluate((list) => {
      const ends = [...list.querySelectorAll("button, [data-testid^=item]")].map((card) =>
        Math.round(list.getBoundingClientRect().right - card.getBoundingClientRect().right),
      );
      return ends.includes(16);
    });
  await expect.poll(fromStart).toBe(true);
  expect(await page.locator("[data-testid^=item]").count()).toBeLessThan(120);
});

test("a view reports its new place when something above it grows", async ({ open }) => {
  const { control } = await open("places", PHONE);
  await expect(control("place")).toHaveText("100");
  await control("grow").click();
  await expect(control("place")).toHaveText("300");
});
