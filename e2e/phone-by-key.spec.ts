import { ids } from "../content/ids";
import { expectNear, positionOf } from "./picture";
import { type Application, expect, test } from "./scenario";

const FILM = ids.title("last-dhow");
/** Longer than the player's controls stay by themselves, and than the home's first title does. */
const LONG_MS = 9000;

/** The views around the control with focus, that control first. */
const focusPath = (phone: Application) =>
  phone.page.evaluate(() => {
    const path: (string | undefined)[] = [];
    for (let view = document.activeElement; view; view = view.parentElement)
      if (view instanceof HTMLElement && view.dataset.testid) path.push(view.dataset.testid);
    return path;
  });

async function tabTo(phone: Application, testID: string) {
  for (let presses = 0; presses < 40; presses += 1) {
    await phone.page.keyboard.press("Tab");
    if ((await focusPath(phone))[0] === testID) return;
  }
  throw new Error(`The Tab key doesn't reach ${testID}`);
}

for (const locale of ["en", "ar"] as const) {
  test(`a phone's player is used by key alone, in ${locale}`, async ({ phone, service }) => {
    await service.signIn();
    await phone.open(`/play/${FILM}?startSec=600`, { locale });
    await expectNear(phone, 600);
    await expect(phone.byId("player-time")).toBeHidden();
    await phone.byId("player-surface").press("Enter");
    await tabTo(phone, "player-tracks");
    await phone.page.waitForTimeout(LONG_MS);
    await phone.expectFocus("player-tracks");

    await phone.page.keyboard.press("Enter");
    await expect(phone.byId("tracks-sheet")).toBeVisible();
    for (let presses = 0; presses < 30; presses += 1) {
      expect(await focusPath(phone)).toContain("tracks-sheet");
      await phone.page.keyboard.press("Tab");
    }
    await phone.page.keyboard.press("Escape");
    await expect(phone.byId("tracks-sheet")).toBeHidden();
    await phone.expectFocus("player-tracks");

    await tabTo(phone, "player-scrubber");
    const before = await positionOf(phone);
    await phone.page.keyboard.press("ArrowRight");
    await expect.poll(() => positionOf(phone)).toBeGreaterThan(before + 9);
    await expect(phone.byId("player-scrubber")).toHaveAttribute("aria-valuetext", /10:[1-9]/);
  });
}

test("a phone's home stands still under the keyboard's focus, and other tabs are out of its reach", async ({
  phone,
}) => {
  await phone.open();
  await tabTo(phone, "modern-hero-play");
  const title = await phone.byId("modern-hero-open").getAttribute("aria-label");
  await phone.page.waitForTimeout(LONG_MS);
  await expect(phone.byId("modern-hero-open")).toHaveAttribute("aria-label", title ?? "");

  await phone.byId("tab-live").press("Enter");
  await expect(phone.byId("live-featured-watch")).toBeVisible();
  await phone.byId("modern-hero-play").evaluate((control) => control.focus());
  await expect(phone.byId("modern-hero-play")).not.toBeFocused();
  await phone.byId("tab-home").press("Enter");
  await tabTo(phone, "modern-hero-play");
});

test("a held Enter key doesn't press what its first press opened", async ({ phone, service }) => {
  await service.signIn();
  await service.answer({ method: "DELETE", path: "/v1/me/profiles/*", held: true });
  await phone.open("/profiles?manage=true");
  await phone.byId("whos-profile-prf_noor").click();

  await phone.byId("edit-limit").focus();
  await phone.page.keyboard.down("Enter");
  await phone.expectFocus("choice-none");
  await phone.hold("select", 5);
  await phone.expectFocus("choice-none");
  await phone.press("select");
  await phone.expectFocus("edit-limit");

  await phone.byId("edit-delete").focus();
  await phone.page.keyboard.down("Enter");
  await phone.expectFocus("delete-confirm");
  await phone.hold("select", 5);
  await expect(phone.byId("delete-confirm")).toBeEnabled();
  await phone.press("select");
  await expect(phone.byId("delete-confirm")).toBeDisabled();
});
