import type { Page } from "@playwright/test";
import { expect, test } from "./focus-page";

const inArabic = (page: Page) =>
  page.addInitScript(() => localStorage.setItem("toolkit.direction", "allowed forced"));

test("a held key runs along a rail, which follows", async ({ open }) => {
  const { hold, press, control, expectFocus } = await open("rail");
  await expectFocus("card0");
  await hold("ArrowRight", 39);
  await expectFocus("card40");
  await expect(control("card40")).toBeInViewport({ ratio: 1 });
  await press("ArrowLeft");
  await expectFocus("card39");
  await hold("ArrowRight", 30);
  await expectFocus("card59");
});

test("focus that comes back while a rail still glides away stays in sight", async ({ open, page }) => {
  const { control, expectFocus } = await open("rail");
  await expectFocus("card0");
  await page.evaluate(() => {
    for (const key of [...Array(5).fill("ArrowRight"), ...Array(5).fill("ArrowLeft")]) {
      for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, { key }));
    }
  });
  await expectFocus("card0");
  // Until any glide has ended.
  await page.waitForTimeout(1000);
  await expect(control("card0")).toBeInViewport({ ratio: 1 });
});

test("in Arabic a rail starts at the right and counts its offset from the left", async ({ open, page }) => {
  await inArabic(page);
  const { press, control, expectFocus } = await open("rail");
  await expectFocus("card0");
  await press("ArrowRight");
  await expectFocus("card0");
  await press("ArrowLeft", "ArrowLeft", "ArrowLeft", "ArrowLeft", "ArrowLeft");
  await expectFocus("card5");
  await expect(control("card5")).toBeInViewport({ ratio: 1 });
  const widest = 60 * 224 - 24 - 1000;
  await expect(control("offset")).toHaveText(String(widest - (6 * 224 - 1000)));
});

test("a scroll view that a controller moves is left to it", async ({ open, page }) => {
  const { press, control, expectFocus } = await open("controlled");
  await expectFocus("card0");
  await press("ArrowRight", "ArrowRight", "ArrowRight");
  await expectFocus("card3");
  await expect(control("offset")).toHaveText("300");
  await inArabic(page);
  await page.reload();
  await press("ArrowLeft", "ArrowLeft");
  await expectFocus("card2");
  await expect(control("offset")).toHaveText("200");
});

test("a scroll view has the keys before the page, and focus while it is empty", async ({ open }) => {
  const { press, control, expectFocus } = await open("scrollers");
  await expectFocus("above");
  await press("ArrowDown");
  await expectFocus("list");
  await press("ArrowDown");
  await expectFocus("below");
  await press("ArrowUp", "ArrowUp", "Enter", "ArrowDown");
  await expectFocus("item");
  await press("ArrowDown", "ArrowDown");
  await expectFocus("first");
  // Too far away: the text scrolls on until the next control is near.
  await press("ArrowDown");
  await expect(control("text")).toHaveJSProperty("scrollTop", 100);
  await expectFocus("first");
});

test("a glide that is stopped adds nothing to the new place", async ({ open, page }) => {
  const { control, expectFocus } = await open("controlled");
  await expectFocus("card0");
  const stopAfter = async (_: Element, frames: number) => {
    const press = (key: string) => {
      for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, { key }));
    };
    const draw = async (count: number) => {
      for (let frame = 0; frame < count; frame += 1)
        await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    };
    // The way to every second card is a glide, the way back a jump.
    press("ArrowRight");
    await draw(frames);
    // A busy page doesn't learn how far the glide has got.
    for (const until = performance.now() + 120; performance.now() < until; );
    press("ArrowLeft");
    await draw(10);
  };
  for (const frames of [6, 4, 3, 2, 1]) {
    await control("rail").evaluate(stopAfter, frames);
    await expectFocus("card0");
    await expect(control("rail")).toHaveJSProperty("scrollLeft", 0);
  }
  // The viewer's own scrolling isn't taken for the glide's.
  await control("rail").hover();
  await page.mouse.wheel(120, 0);
  await expect(control("rail")).toHaveJSProperty("scrollLeft", 120);
});

test("a move among 500 controls costs under 4 ms", async ({ open, page }) => {
  const { expectFocus } = await open("crowd");
  await expectFocus("cell0");
  // The fastest of many, for a busy machine slows the others.
  const cost = await page.evaluate(() => {
    const costs = Array.from({ length: 41 }, (_, index) => {
      const key = index % 2 === 0 ? "ArrowRight" : "ArrowDown";
      const start = performance.now();
      document.activeElement?.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));
      const cost = performance.now() - start;
      document.activeElement?.dispatchEvent(new KeyboardEvent("keyup", { key, bubbles: true }));
      return cost;
    });
    return Math.min(...costs);
  });
  expect(cost).toBeLessThan(4);
});
