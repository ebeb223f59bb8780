import type { Page } from "@playwright/test";
import { expect, test } from "./scenario";
import { SCREEN_VISITS, visitScreen } from "./screens";
import { obstructionOf } from "./sight";

/** The controls that no way of direction keys leads to from where focus is. */
const unreachable = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const pause = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const focused = () => document.activeElement as HTMLElement;
    const nameOf = ({ dataset, ariaLabel, textContent }: HTMLElement) =>
      dataset.testid ?? ariaLabel ?? textContent;
    /** The first few stand for the rest of a row, and of many rows. */
    const isOneOfMany = ({ dataset }: HTMLElement) =>
      (dataset.testid?.match(/\d+/g) ?? []).some((index) => Number(index) > 3);

    /** Episodes that load again have new controls with the names of the old ones. */
    const present = (control: HTMLElement) =>
      (!control.isConnected &&
        document.querySelector<HTMLElement>(`[data-testid="${control.dataset.testid}"]`)) ||
      control;

    const reached = new Set([focused()]);
    // The loop also visits what is added on the way.
    for (const control of reached) {
      if (isOneOfMany(control)) continue;
      for (const key of ["ArrowUp", "ArrowDown", "ArrowLeft", "ArrowRight"]) {
        present(control).requestTVFocus();
        await pause();
        for (const type of ["keydown", "keyup"]) {
          focused().dispatchEvent(new KeyboardEvent(type, { key, bubbles: true, cancelable: true }));
        }
        await pause();
        reached.add(focused());
      }
    }
    const names = new Set([...reached].map(nameOf));
    return [...document.querySelectorAll<HTMLElement>('[tabindex="0"]:not([role="presentation"])')]
      .filter((control) => control.checkVisibility({ visibilityProperty: true }))
      .filter((control) => !control.closest("[inert],[data-focus-barred]") && !isOneOfMany(control))
      .map(nameOf)
      .filter((name) => !names.has(name));
  });

const VISITS = SCREEN_VISITS.filter(({ name }) => name !== "a page that doesn't exist");

const TELEVISIONS = [
  { locale: "en", width: 1920, height: 1080 },
  { locale: "ar", width: 960, height: 540 },
] as const;

for (const { locale, ...size } of TELEVISIONS) {
  for (const visit of VISITS) {
    test(`the remote control reaches all of ${visit.name}, ${size.width} wide in ${locale}`, async ({
      tv,
      service,
    }) => {
      test.setTimeout(120_000);
      await visitScreen(tv, service, visit, { locale });
      await tv.page.setViewportSize(size);
      await expect.poll(() => obstructionOf(tv.page)).toBe("");
      expect(await unreachable(tv.page)).toEqual([]);
    });
  }
}
