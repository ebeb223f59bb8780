import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { guideTime } from "./guide-time";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FILM = ids.title("last-dhow");
const PLAYED_SEC = 900;
/** Everything that looks for changes by itself has done so after this time. */
const POLLED_MS = 31_000;

/** Just before 20:00, when programmes end. */
const ENDING_MIN = 19.9;
const ENDING_MS = 7000;

/** Another device of the same account. */
async function elsewhere({ apiUrl }: ServiceControls, profileId = "prf_layla") {
  const device = createTestDevice(apiUrl, { deviceId: "elsewhere" });
  await device.signIn(null);
  await device.setActiveProfile(profileId, "1234");
  return device;
}

/** Moves down to a card. The viewer's own rows, which are empty, go away meanwhile. */
const moveTo = (tv: Application, name: RegExp) =>
  expect(async () => {
    await tv.press("down");
    await expect(tv.focused()).toHaveAccessibleName(name, { timeout: 1000 });
  }).toPass();

for (const kind of ["tv", "phone"] as const) {
  test(`a start in an outage gets all of the home once it is over, on a ${kind}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = { tv, phone }[kind];
    await app.page.clock.install();
    await (await elsewhere(service)).addToMyList(FILM);
    await service.signIn();
    await service.answer({ path: "*", status: 503 });
    await app.open();
    await expect(app.page.getByText("Top 10").first()).toBeVisible();
    const myList = app.page.getByText("My list", { exact: true });
    await expect(myList).toHaveCount(0);
    await service.answer();
    await app.page.clock.fastForward(POLLED_MS);
    await expect(myList.first()).toBeAttached();
  });

  test(`what has ended leaves the home although newer content was published, on a ${kind}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = { tv, phone }[kind];
    await app.page.clock.install();
    // An hour later than elsewhere: what ends then is the same on every day.
    const endingMin = ENDING_MIN + 60;
    await service.change({ guideNow: guideTime(endingMin) });
    await service.signIn();
    await app.open();
    const onNow = app.page.getByRole("button", { name: /, Sahil One/ }).first();
    await expect(onNow).toHaveAccessibleName(/Cardamom House/);
    await service.change({ guideNow: guideTime(endingMin + 11 * 60), contentVersion: 9999 });
    await app.page.clock.fastForward(POLLED_MS);
    await expect(onNow).toHaveAccessibleName(/Good Morning, Coast/);
  });

  test(`a child's home follows the rules that a parent changes, on a ${kind}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = { tv, phone }[kind];
    const { page } = app;
    await service.signIn("prf_noor");
    await app.open();
    const blocked = page.getByRole("button", { name: /Mira and the Lantern Fish/ });
    await expect(blocked.first()).toBeAttached();

    const parent = await elsewhere(service);
    const rules = { ageBand: "9-12", blockedTitleIds: [ids.title("lantern-fish")] };
    await parent.updateProfile("prf_noor", { kids: rules });
    await page.context().setOffline(true);
    await expect(app.byId(kind === "tv" ? "tv.Frame.offline" : "offline-banner")).toBeVisible();
    await page.context().setOffline(false);
    await expect(blocked).toHaveCount(0);
    await expect(page.getByRole("button", { name: /The Clockwork Souk/ }).first()).toBeAttached();
  });

  test(`a title that a parent blocks leaves the child's home, page and list, on a ${kind}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = { tv, phone }[kind];
    const blocked = ids.title("lantern-fish");
    const card = app.page.getByRole("button", { name: /Mira and the Lantern Fish/ });
    const pageOfTitle = app.page.getByText(/a diver's daughter/).first();
    await service.signIn("prf_noor");
    await app.open();
    await expect(card.first()).toBeAttached();
    await app.open(`/title/${blocked}`);
    await app.byId(kind === "tv" ? "tv.TvTitle.myList" : "my-list-off").click();
    await expect(pageOfTitle).toBeVisible();
    await (await elsewhere(service)).updateProfile("prf_noor", { kids: { blockedTitleIds: [blocked] } });
    await app.setVisibility("hidden");
    await app.setVisibility("visible");
    await expect(app.page.getByText("This title isn't available on this profile.")).toBeVisible();
    await expect(pageOfTitle).toHaveCount(0);
    if (kind === "tv") await tv.expectFocus("tv.TvTitle.backHome");

    await app.open("/account/my-stuff");
    await expect(app.page.getByText("Your list is empty")).toBeVisible();

    // A home of newer content takes its place only once the child has left the old one.
    await service.change({ contentVersion: 9999 });
    await app.open();
    await expect(app.page.getByRole("button", { name: /The Clockwork Souk/ }).first()).toBeAttached();
    await expect(card).toHaveCount(0);
  });

  test(`a profile that was deleted elsewhere is given up, on a ${kind}`, async ({ service, tv, phone }) => {
    const app = { tv, phone }[kind];
    await service.signIn();
    await app.open();
    if (kind === "tv") {
      await moveTo(tv, /Number 1/);
      await tv.press("select");
    } else await phone.byId("section-top10").getByRole("button").nth(2).click();
    const myList = app.byId(kind === "tv" ? "tv.TvTitle.myList" : "my-list-off");
    await expect(myList).toBeVisible();
    // What the page requests by itself is over by then.
    await app.page.waitForTimeout(1500);
    await (await elsewhere(service, "prf_omar")).deleteProfile("prf_layla");
    await myList.click();
    if (kind === "tv") await tv.press("back");
    else await phone.byId("title-back").click();
    await expect(tv.screen("Profiles")).toBeVisible();
  });
}

for (const { kind, path, list } of [
  { kind: "tv", path: "/live", list: "tv-live-reminders" },
  { kind: "phone", path: "/live", list: "live-reminders" },
  { kind: "phone", path: "/account", list: "account-reminders" },
] as const) {
  test(`a reminder goes when its programme begins, on a ${kind}: ${path}`, async ({ service, tv, phone }) => {
    const app = { tv, phone }[kind];
    await app.page.clock.install();
    const other = await elsewhere(service);
    const { channels } = await other.getGuide({});
    const next = channels[0]?.programmes.find(({ start }) => start > guideTime());
    if (!next) throw new Error("Nothing follows");
    await other.setReminder(next.id);
    await service.signIn();
    await app.open(path, { build: { accountSections: true } });
    const reminder = app.byId(list).getByText(next.name);
    await expect(reminder).toBeVisible();
    await service.change({ guideNow: next.start });
    await app.page.clock.fastForward(Date.parse(next.start) - Date.parse(guideTime()) + POLLED_MS);
    await expect(reminder).toHaveCount(0);
  });
}

test("a phone's hero has the picture of its texts after it was turned or lost its slide under another screen", async ({
  phone,
  service,
}) => {
  const { page } = phone;
  // Slides then stand still.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await service.signIn("prf_noor");
  await phone.open();
  const pager = phone.byId("modern-hero-pager");
  async function expectSlide(slide: number, name: string) {
    await expect(phone.byId("modern-hero-open")).toHaveAccessibleName(name);
    await expect.poll(() => pager.evaluate((view) => view.scrollLeft / view.clientWidth)).toBe(slide);
  }
  await pager.hover();
  await page.mouse.wheel(10_000, 0);
  await expectSlide(4, "Desert at Four Degrees");

  await phone.byId("modern-hero-open").click();
  await expect(phone.byId("title-name")).toBeVisible();
  await page.setViewportSize({ width: 844, height: 390 });
  await phone.byId("title-back").click();
  await expectSlide(4, "Desert at Four Degrees");

  const parent = await elsewhere(service);
  await parent.updateProfile("prf_noor", { kids: { blockedTitleIds: [ids.title("four-degrees")] } });
  await phone.byId("tab-live").click();
  await expect(phone.byId("modern-hero-dots").locator("> *")).toHaveCount(4);
  await phone.byId("tab-home").click();
  await expectSlide(0, "Captain Noora and the Tin Whale");
});

test("a profile added on a phone shows on the television that waits for a choice", async ({
  tv,
  service,
}) => {
  await service.signIn(null);
  await tv.open();
  await tv.expectFocus("tv.TvProfiles.profile.0");
  const sami = { name: "Sami", kind: "adult", avatarColour: "tile-olive" };
  await (await elsewhere(service)).createProfile(sami);
  await tv.page.getByRole("button", { name: "Sami" }).click();
  await expect(tv.byId("tv-home")).toBeVisible();
});

test("a profile that was deleted elsewhere leaves the choice once it is pressed", async ({
  phone,
  service,
}) => {
  await service.signIn(null);
  await phone.open();
  const noor = phone.byId("whos-profile-prf_noor");
  // The start reads the account by itself.
  const readings = async () => (await service.requests()).filter(({ path }) => path === "/v1/me");
  await expect.poll(readings).not.toHaveLength(0);
  await (await elsewhere(service)).deleteProfile("prf_noor");
  await noor.click();
  await expect(phone.byId("whos-error")).toBeVisible();
  await expect(noor).toHaveCount(0);
});

test("what is on now is so the next morning, and focus stays where it was", async ({ tv, service }) => {
  await service.change({ guideNow: guideTime(ENDING_MIN) });
  await service.signIn();
  await tv.open();
  await tv.expectFocus("tv.TvHome.heroPlay");
  await moveTo(tv, /, Sahil One, /);
  await tv.setVisibility("hidden");
  await service.change({ guideNow: guideTime(ENDING_MIN + 12 * 60) });
  await tv.page.waitForTimeout(ENDING_MS);
  await tv.setVisibility("visible");
  await expect(tv.focused()).toHaveAccessibleName(/Good Morning, Coast/);
});

test("a few seconds of refusals leave no television offline, and no film without its place", async ({
  tv,
  service,
}) => {
  await tv.page.clock.install();
  const other = await elsewhere(service);
  const { sessionId } = await other.startPlayback(FILM);
  await other.stopSession(sessionId, PLAYED_SEC);
  await service.signIn();
  await tv.open();
  await tv.expectFocus("tv.TvHome.heroPlay");
  await service.answer({ path: "*", status: 503 });
  await tv.page.clock.fastForward(POLLED_MS);
  await expect(tv.byId("tv.Frame.offline")).toBeVisible();
  await tv.page.evaluate((path) => {
    history.pushState(null, "", path);
    dispatchEvent(new PopStateEvent("popstate"));
  }, `/title/${FILM}`);
  await expect(tv.byId("tv.TvTitle.play")).toHaveText("Play");
  await service.answer();
  await tv.page.clock.fastForward(POLLED_MS);
  await expect(tv.byId("tv.Frame.offline")).toBeHidden();
  // What failed last may wait for its next turn.
  await expect(async () => {
    await tv.page.clock.fastForward(POLLED_MS);
    await expect(tv.byId("tv.TvTitle.play")).toHaveText(/Resume/, { timeout: 2000 });
  }).toPass();
  await tv.expectFocus("tv.TvTitle.play");
});
