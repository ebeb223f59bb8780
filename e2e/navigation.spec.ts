/*
 * Checks which screen a link or the Back key leads to, for guests, for signed-in viewers and for
 * those who must sign in first. The first tests walk through the shared route table for each kind
 * of viewer, and the later ones press keys in the TV's side navigation and watch tabs, focus and
 * covers. What the viewer may do is set through the build, the configuration or the session before
 * the page opens. Some tests hold or delay an answer of the service to catch the moment before a
 * screen has loaded.
 */
import { routesFor, type Side } from "vyx-common/models/navigation";
import { type Application, configure, expect, type ServiceControls, test } from "./scenario";

interface Viewer {
  /**
   * Picks the routes to try. The build and the arrival have to put the application into the same
   * state, or the links would open other screens.
   */
  side: Side;
  build?: Record<string, unknown>;
  arrive?(service: ServiceControls): Promise<void>;
}

/** After this, the brand leaves the way out of the player whatever lies under it. */
const EXIT_CAP_MS = 1000;

/**
 * A guest needs no preparation. Signing in with null gives a session without a profile.
 */
const VIEWERS: Record<string, Viewer> = {
  "somebody who has to sign in": { side: "signed-out", build: { guestModeEnabled: false } },
  "a guest": { side: "guest" },
  "a viewer who hasn't chosen a profile": { side: "signed-in", arrive: (service) => service.signIn(null) },
};

for (const device of ["tv", "phone"] as const) {
  for (const [viewer, { side, build, arrive }] of Object.entries(VIEWERS)) {
    test(`on a ${device}, links open every screen of ${viewer}`, async ({ tv, phone, service }) => {
      // Every link is a start of its own.
      test.slow();
      const app = device === "tv" ? tv : phone;
      await arrive?.(service);
      for (const { name, path } of routesFor(side)) {
        // A plain start, and the first profile without one due, lead where the viewer's session says.
        if (path === "" || name === "FirstProfile") continue;
        // Each parameter in a path becomes x, so "watch/:id" would be opened as "/watch/x".
        // NotFound needs an address that no route has.
        await app.open(name === "NotFound" ? "/no/such/place" : `/${path.replace(/:\w+/g, "x")}`, { build });
        await expect(app.screen(name)).toBeVisible();
      }
    });
  }
}

test("a link to a screen that isn't the viewer's opens the application", async ({ phone }) => {
  await phone.open("/account/settings");
  // Nobody has signed in here, so the settings aren't open to this viewer, and the link ends on
  // the home tab.
  await expect(phone.byId("tab-home")).toHaveAttribute("aria-selected", "true");
});

test("Back from a screen that a link opened leads where the viewer's session says", async ({
  phone,
  service,
}) => {
  // A link leaves no earlier screen to go back to, so the session decides: sign-in where guests
  // aren't let in, then the choice of a profile once there is an account without one.
  await phone.open("/privacy", { build: { guestModeEnabled: false } });
  await phone.byId("privacy-back").click();
  await expect(phone.screen("SignIn")).toBeVisible();
  await service.signIn(null);
  await phone.open("/privacy");
  await phone.byId("privacy-back").click();
  await expect(phone.screen("Profiles")).toBeVisible();
});

test("a play that needs an account waits behind sign-in", async ({ tv, service }) => {
  await configure(tv, service, { switches: { "watch.guest": false } });
  await tv.open("/play/x");
  await expect(tv.screen("SignIn")).toBeVisible();
  // The player must not even be there underneath, where it might begin to play.
  await expect(tv.screen("Player")).toHaveCount(0);
});

test("phone tabs", async ({ phone, service }) => {
  await phone.open("/live");
  await expect(phone.page.getByRole("tab")).toHaveText(["Home", "Search", "Live", "My Pandovira"]);
  await expect(phone.byId("tab-live")).toHaveAttribute("aria-selected", "true");

  await phone.byId("tab-account").click();
  await expect(phone.screen("SignIn")).toBeVisible();

  await configure(phone, service, { toggles: { downloads: true } });
  await phone.open("/downloads");
  await expect(phone.byId("screen-downloads")).toContainText("Your downloads will be here.");

  await service.signIn("prf_noor");
  await phone.open("/");
  // The guest had four tabs. For this profile Search is left out.
  await expect(phone.page.getByRole("tab")).toHaveText(["Home", "Live", "My Pandovira"]);
});

/**
 * In these tests item 0 is the account, 2 the home and 3 Live.
 */
const navItem = (index: number) => `tv.TvHome.navItem.${index}`;

/** Waits for the home's own focus, so that no key comes before it. */
async function openHome(tv: Application) {
  await tv.open();
  await expect(tv.byId("tv-tab-content").locator("*:focus")).toBeVisible();
}

test("the side navigation opens on Back, leads to each tab and closes over its content", async ({ tv }) => {
  await openHome(tv);
  await tv.press("left", "up");
  const rail = tv.byId("tv-side-nav");
  await expect(rail).toHaveCSS("width", "420px");
  await expect(tv.byId("tv-side-nav-wordmark")).toHaveText("Pandovira");
  await expect(tv.byId("tv-side-nav-scrim")).toBeVisible();
  // The focus came in on the home, item 2, and one press up has moved it to item 1. Three more go
  // past the top, where it has to stay on item 0.
  await tv.press("up", "up", "up");
  await tv.expectFocus(navItem(0));
  for (const index of [1, 2, 3]) {
    await tv.press("down");
    await tv.expectFocus(navItem(index));
  }

  await tv.press("select");
  await expect(tv.byId(navItem(3))).toHaveAttribute("aria-selected", "true");
  await expect(tv.byId("tv-tab-content").locator("*:focus")).toBeVisible();
  // 184 pixels is the closed width, against 420 while the navigation is open.
  await expect(rail).toHaveCSS("width", "184px");

  // Live leads back to its item first.
  await tv.press("back");
  await tv.expectFocus(navItem(3));
});

test("a guest's account is behind sign-in, and Back leads out of it", async ({ tv }) => {
  await openHome(tv);
  await tv.press("left", "up", "up");
  await tv.expectFocus(navItem(0));
  await tv.press("select");
  await expect(tv.screen("SignIn")).toBeVisible();
  await tv.press("back");
  await expect(tv.screen("Tabs")).toBeVisible();
  // The account was asked for but not reached, so the home is still the selected tab.
  await expect(tv.byId(navItem(2))).toHaveAttribute("aria-selected", "true");
  await expect(tv.focused()).toBeVisible();
});

test("the brand covers the way into the player and out of it, no longer than it takes", async ({ tv }) => {
  await openHome(tv);
  const cover = tv.byId("tv-brand-cover");
  await tv.press("select");
  await expect(cover).toBeVisible();
  await expect(tv.screen("Player")).toBeVisible();
  await expect(cover).toHaveCount(0);

  // Without the timer that ends it at the latest, only the page under it can.
  const seen = await tv.page.evaluateHandle((capMs) => {
    // The original is kept in a local name before it is replaced, since the replacement calls it
    // for all the other timers.
    const { setTimeout } = window;
    const seen = { cover: false, cap: false };
    const withoutCap = (act: () => void, ms?: number) => {
      // Notes that a timer of exactly the capped length was asked for, and then never sets it. The
      // 0 it returns names no timer, so clearing it later does nothing.
      seen.cap ||= ms === capMs;
      return ms === capMs ? 0 : setTimeout(act, ms);
    };
    Object.assign(window, { setTimeout: withoutCap });
    // The cover may come and go between two looks from the test, so an observer in the page
    // records that it was there.
    new MutationObserver(() => {
      seen.cover ||= document.querySelector('[data-testid="tv-brand-cover"]') !== null;
    }).observe(document.body, { childList: true, subtree: true });
    return seen;
  }, EXIT_CAP_MS);
  // The player's controls take the first Back while they show.
  await expect(async () => {
    await tv.press("back");
    await expect(tv.screen("Tabs")).toBeVisible({ timeout: 500 });
  }).toPass();
  // Both have to be true: the cover was shown on the way out, and its time limit was requested. As
  // that limit can't fire here, the cover's disappearance below is due to the page beneath it.
  await expect.poll(() => seen.jsonValue()).toEqual({ cover: true, cap: true });
  await expect(cover).toHaveCount(0);
});

test("Back leads out of the application from anywhere", async ({ tv }) => {
  await tv.open("/search");
  await expect(tv.focused()).toBeVisible();
  // The number is an upper bound and not the exact way out, so presses beyond the last one needed
  // must do no harm.
  for (let presses = 0; presses < 6; presses += 1) await tv.press("back");
  await tv.expectLeft();
});

test("Back to a home that is still loading leaves the side navigation closed", async ({ tv, service }) => {
  await service.signIn();
  await tv.open("/search");
  await tv.expectFocus("tv.TvSearch.searchField");
  // Set while the search is open, so that Back leads to a home that can't finish loading until
  // answer() is called.
  await service.answer({ path: "/v1/screens/home", held: true });
  await tv.press("back");
  await expect(tv.byId("tv-home-loading")).toBeVisible();
  await tv.page.waitForTimeout(300);
  // Counted once after a short wait. An expectation that retries would also pass if the navigation
  // had opened and closed again.
  expect(await tv.byId("tv-side-nav-scrim").count()).toBe(0);
  await service.answer();
  await tv.expectFocus("tv.TvHome.heroPlay");
});

test("a tab that loads after it was chosen leads back to the side navigation at once", async ({
  tv,
  service,
}) => {
  await service.signIn();
  await openHome(tv);
  // The delay makes sure that Live is chosen before its guide is there, so its content and the way
  // back from it come later.
  await service.answer({ path: "/v1/guide", delayMs: 300 });
  await tv.press("back");
  await tv.expectFocus(navItem(2));
  await tv.press("down", "select");
  await tv.expectFocus("tv.TvLive.watch");
  await tv.press("left");
  await tv.expectFocus(navItem(3));
});

test("Back leads home from a tab without anything to select", async ({ tv, service }) => {
  await configure(tv, service, { toggles: { downloads: true } });
  await tv.open("/downloads");
  // With nothing on the tab to take the focus, the side navigation is open from the start.
  await expect(tv.byId("tv-side-nav-scrim")).toBeVisible();
  await tv.press("back");
  // As long as the items take no focus, Back passes them by.
  await tv.page.waitForTimeout(1500);
  await tv.press("back");
  await expect(tv.byId(navItem(2))).toHaveAttribute("aria-selected", "true");
});
