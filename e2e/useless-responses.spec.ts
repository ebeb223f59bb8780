import { PRE_AUTH_ROUTES, STACK_ROUTES, TABS } from "vyx-common/models/navigation";
import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { guideTime } from "./guide-time";
import { expect, test } from "./scenario";

const SCREENS = [
  ...TABS.map(({ path }) => path),
  ...STACK_ROUTES.flatMap(({ name, path, params }) =>
    params.length > 0 || PRE_AUTH_ROUTES.has(name) || path === "*" ? [] : path,
  ),
  `title/${ids.title("pearl-ledger")}`,
  "watch/match",
];

/** Who watches, and what the application may do, is settled before a screen opens. */
const SETTLED = ["/v1/auth/*", "/v1/me", "/v1/config", "/v1/status"].map((path) => ({ path }));

for (const device of ["tv", "phone"] as const) {
  for (const [name, body] of Object.entries({ null: "null", "an empty record": {} })) {
    test(`every screen of a ${device} stands when all it gets is ${name}`, async ({ tv, phone, service }) => {
      test.slow();
      const app = device === "tv" ? tv : phone;
      await service.signIn();
      await app.open();
      await service.answer(...SETTLED, { method: "GET", path: "/v1/*", status: 200, body });
      for (const path of SCREENS) {
        await app.open(`/${path}`);
        await expect(app.page.locator("[data-route]:visible").first()).toBeVisible();
      }
    });
  }
}

test("what is new to the client, or damaged, takes nothing else from a viewer", async ({ tv, service }) => {
  const device = createTestDevice(service.apiUrl);
  await device.signIn();
  const home = await device.getScreen("home", { platform: "androidtv" });
  const rail = home.sections.find(({ type, personal }) => type === "rail" && !personal);
  const novelty = { id: "new", type: "novelty", title: "Novelty", items: [{ kind: "novelty" }] };
  const own = { ...rail, id: "own", title: "Only at the service", items: [{}, ...(rail?.items ?? [])] };
  const { query: _, ...results } = await device.search({ q: "rain" });
  await service.answer(
    { path: "/v1/screens/home", status: 200, body: { ...home, sections: [novelty, own, ...home.sections] } },
    { path: "/v1/search", status: 200, body: results },
  );
  await service.signIn();
  await tv.open();
  await expect(tv.page.getByText("Only at the service")).toBeVisible();
  await expect(tv.page.getByText("Novelty")).toBeHidden();

  await tv.open("/search");
  await tv.expectFocus("tv.TvSearch.searchField");
  await tv.page.keyboard.type("rain");
  await expect(tv.byId("tv.TvSearch.resultItem.0")).toBeVisible();
});

for (const device of ["tv", "phone"] as const) {
  test(`a profile of a newer kind has what a child has on a ${device}`, async ({ tv, phone, service }) => {
    const app = { tv, phone }[device];
    const viewer = createTestDevice(service.apiUrl);
    await viewer.signIn();
    const { profiles, ...account } = await viewer.getMe();
    const [layla, ...others] = profiles.map((profile) => ({ ...profile, kind: "teen" }));
    const body = { ...account, profiles: [layla, ...others], activeProfile: layla };
    await service.answer({ path: "/v1/me", status: 200, body });
    await service.signIn();
    await app.open();
    await expect(app.page.getByText("Pick a story")).toBeVisible();
    await expect(app.page.getByText("The Pearl Ledger")).toHaveCount(0);
    await app.open(`/title/${ids.title("last-dhow")}`);
    await expect(app.page.getByText("This title isn't available on this profile.")).toBeVisible();
    await app.open(`/play/${ids.title("last-dhow")}`);
    await expect(app.page.getByText("This isn't available to watch")).toBeVisible();
    await app.open("/live");
    await expect(app.page.getByText("Zaatoor").first()).toBeVisible();
    await expect(app.page.getByText("Sahil News")).toHaveCount(0);
    const homes = (await service.requests()).filter(({ path }) => path === "/v1/screens/home");
    expect(homes.length).toBeLessThan(5);
  });
}

test("empty records in a response leave the phone's screens standing", async ({ phone, service }) => {
  const device = createTestDevice(service.apiUrl);
  await device.signIn();
  await service.change({ guideNow: guideTime(-5) });
  await service.signIn();
  await phone.open();
  await service.answer(
    { method: "PUT", path: "/v1/me/reminders/*", status: 200, body: {} },
    { path: "/v1/me", status: 200, body: { ...(await device.getMe()), plan: {} } },
  );
  await phone.open("/live");
  await phone.byId("guide-block-later-first").click();
  await phone.byId("guide-remind").click();
  await expect(phone.byId("guide-remind")).toHaveText("Reminder set");
  await phone.open("/account");
  await expect(phone.byId("plan-none")).toBeVisible();
});
