import type { Locator } from "@playwright/test";
import { ids } from "../content/ids";
import { type Application, expect, test } from "./scenario";

const SERIES = ids.title("pearl-ledger");
const TURNED = { width: 844, height: 390 };
const SMALL = { width: 360, height: 640 };

/** The texts in a view that don't show whole. */
const shortenedIn = (view: Locator) =>
  view.evaluate((root) =>
    [...root.querySelectorAll<HTMLElement>("[dir=auto]")]
      .filter((text) => getComputedStyle(text).overflow !== "visible")
      .filter((text) => text.scrollWidth > text.clientWidth + 1 || text.scrollHeight > text.clientHeight + 2)
      .map((text) => text.textContent),
  );

/** The room that is left for the focused control's ring, less the ring, where something cuts it. */
const cutsOfRing = (phone: Application) =>
  phone.focused().evaluate((control) => {
    const ring = Number.parseFloat(getComputedStyle(control).outlineWidth);
    const { left, top, right, bottom } = control.getBoundingClientRect();
    const rooms: number[] = [];
    for (let view = control.parentElement; view; view = view.parentElement) {
      if (getComputedStyle(view).overflow === "visible") continue;
      const edge = view.getBoundingClientRect();
      rooms.push(left - edge.left, top - edge.top, edge.right - right, edge.bottom - bottom);
    }
    return rooms.map((room) => room - ring).filter((room) => room < 0);
  });

for (const locale of ["en", "ar"] as const) {
  test(`a turned phone shows every filter of a search, in ${locale}`, async ({ phone }) => {
    await phone.open("/search", { locale });
    await phone.page.setViewportSize(TURNED);
    await phone.byId("search-field").fill("the");
    await expect(phone.byId("search-results")).toBeVisible();
    await phone.byId("search-filters").click();
    for (const filter of ["filter-type-all", "filter-lang-ar", "filters-reset", "filters-show"])
      await expect(phone.byId(filter)).toBeInViewport({ ratio: 1 });
  });

  test(`a turned phone shows where a screen without content leads on to, in ${locale}`, async ({
    phone,
    service,
  }) => {
    await service.signIn();
    for (const [path, id] of [
      ["/account/my-stuff", "mystuff-empty"],
      ["/title/unknown", "title-unavailable"],
    ] as const) {
      await phone.open(path, { locale });
      await phone.page.setViewportSize(TURNED);
      const buttons = phone.byId(id).locator("..").getByRole("button");
      await expect(buttons.last()).toBeInViewport({ ratio: 1 });
    }
  });

  test(`a step that ended scrolls no further than it reaches on a turned phone, in ${locale}`, async ({
    phone,
  }) => {
    for (const path of ["/signin/error", "/verify"]) {
      await phone.open(path, { locale });
      await phone.page.setViewportSize(TURNED);
      await phone.byId("auth-error-back").hover();
      await phone.page.mouse.wheel(0, 2000);
      await phone.page.waitForTimeout(500);
      await expect(phone.byId("auth-error-back")).toBeInViewport({ ratio: 1 });
    }
  });

  test(`the keyboard's focus shows whole in lists, in ${locale}`, async ({ phone }) => {
    await phone.open("/signin", { locale });
    await phone.byId("signin-mode-phone").click();
    await phone.byId("signin-dial-code").press("Enter");
    const shade = phone.page.locator('[aria-modal="true"]').getByRole("button").first();
    await expect(shade).toHaveAttribute("aria-label", /./);
    for (const code of ["+971", "+1"]) {
      await phone.byId(`choice-${code}`).focus();
      await expect.poll(() => cutsOfRing(phone)).toEqual([]);
    }
    await phone.open(`/title/${SERIES}`, { locale });
    await phone.byId("season-picker").press("Enter");
    for (const season of [1, 2]) {
      await phone.byId(`season-option-${season}`).focus();
      await expect.poll(() => cutsOfRing(phone)).toEqual([]);
    }
  });

  test(`enlarged texts show whole on a small phone, in ${locale}`, async ({ phone, service }) => {
    await phone.page.addInitScript(() => localStorage.setItem("toolkit.textScale", "2"));
    await service.signIn();
    await phone.open("/matches", { locale });
    await phone.page.setViewportSize(SMALL);
    const matches = phone.screen("Matches");
    await expect(matches.getByRole("button").nth(8)).toBeVisible();
    expect(await shortenedIn(matches)).toEqual([]);

    await phone.open("/live", { locale });
    await phone.page.setViewportSize(SMALL);
    const programme = phone.byId("guide-block-later-first").locator("[dir=auto]").first();
    expect(await programme.evaluate((name) => name.scrollHeight - name.clientHeight)).toBeLessThan(3);

    await phone.open(`/play/${SERIES}?startSec=12`, { locale });
    await phone.page.setViewportSize(SMALL);
    await expect(phone.byId("player-next-episode")).toBeVisible();
    // With focus on them, the controls stay.
    await phone.byId("player-tracks").focus();
    const middleOf = async (id: string) => {
      const { y = 0, height = 0 } = (await phone.byId(id).boundingBox()) ?? {};
      return y + height / 2;
    };
    await expect
      .poll(async () => (await middleOf("player-scrubber")) - (await middleOf("player-skip-intro")))
      .toBeGreaterThan(40);
    expect(await shortenedIn(phone.byId("player-next-episode"))).toEqual([]);
    await phone.byId("player-tracks").press("Enter");
    expect(await shortenedIn(phone.byId("tracks-sheet"))).toEqual([]);

    await phone.open("/profiles?manage=true", { locale });
    await phone.page.setViewportSize(SMALL);
    await phone.byId("whos-profile-prf_noor").click();
    await phone.byId("edit-delete").click();
    for (const answer of ["delete-confirm", "delete-keep"])
      await expect(phone.byId(answer)).toBeInViewport({ ratio: 1 });
  });
}

test("the choices behind a long consent prompt begin at their top", async ({ phone }) => {
  await phone.page.addInitScript(() => localStorage.setItem("toolkit.textScale", "2"));
  await phone.open("/", { build: { consentPrompt: true } });
  await phone.page.setViewportSize(SMALL);
  await phone.byId("consent-manage").click();
  await expect(phone.byId("consent-essential")).toBeInViewport();
});
