import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectNear, expectPlaying } from "./picture";
import { pullPlug } from "./pull-plug";
import { type Application, expect, test } from "./scenario";

const FILM = ids.title("last-dhow");
const PLAYED_SEC = 900;

/** Begins somewhere by a link, as nobody would want to have to do again. */
async function watchFrom(app: Application, startSec: number) {
  await app.open(`/play/${FILM}?startSec=${startSec}`);
  await expectNear(app, startSec);
  // Before the film's length is known, the device keeps no place in it.
  await expectPlaying(app);
}

for (const device of ["tv", "phone"] as const) {
  test(`a player that is loaded again goes on where it was, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    expect(new URL(app.page.url()).searchParams.has("startSec")).toBe(false);
    await app.page.waitForTimeout(4000);
    await app.page.reload();
    await expectNear(app, PLAYED_SEC + 4);
  });

  test(`a film that stood open goes on where another device got to, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await watchFrom(app, PLAYED_SEC);
    await app.setVisibility("hidden");
    await expect(app.page.locator("video")).toHaveCount(0);
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    const { sessionId } = await other.startPlayback(FILM);
    await other.stopSession(sessionId, PLAYED_SEC + 1200);
    await app.setVisibility("visible");
    await expectNear(app, PLAYED_SEC + 1200);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`an episode that was due goes on where another device got to, on a ${device}`, async ({
    service,
    tv,
    phone,
  }) => {
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    const watchElsewhere = async (number: number, sec: number) => {
      const { sessionId } = await other.startPlayback(ids.episode("pearl-ledger", 1, number));
      await other.stopSession(sessionId, sec);
    };
    await watchElsewhere(1, 2690);
    await service.signIn();
    const app = device === "tv" ? tv : phone;
    await app.open(`/title/${ids.title("pearl-ledger")}`);
    const resume = app.page.getByRole("button", { name: "Resume S1 E2" });
    await expect(resume).toBeVisible();
    await watchElsewhere(2, 600);
    await resume.click();
    await expectNear(app, 600);
  });
}

test("a guest's player does too", async ({ tv }) => {
  await watchFrom(tv, PLAYED_SEC);
  await tv.page.reload();
  await expectNear(tv, PLAYED_SEC);
});

test("a film goes on where it was left when the service is gone the next day", async ({ tv, service }) => {
  await service.signIn();
  await watchFrom(tv, PLAYED_SEC);
  await tv.press("back", "back");
  await expect(tv.byId("tv-tabs")).toBeVisible();
  await service.answer({ path: "/v1/*", status: 503 });
  await tv.open(`/play/${FILM}`);
  await expectNear(tv, PLAYED_SEC);
});

test("an older place on a card doesn't take the viewer back", async ({ tv, service }) => {
  await service.change({ heartbeatSec: 1 });
  await service.signIn();
  await watchFrom(tv, PLAYED_SEC);
  await tv.press("back", "back");
  await expect(tv.byId("tv-home-section-continue")).toBeVisible();

  const laterSec = PLAYED_SEC + 400;
  await service.answer({ path: "/v1/playback/sessions/*", status: 503 });
  await watchFrom(tv, laterSec);
  await tv.page.waitForTimeout(2000);
  const next = await pullPlug(tv, service);
  // Home reads its rows before the service has received the later place.
  await service.answer({ path: "/v1/me/sync", delayMs: 5000 });
  await next.open();
  await next.byId("tv-home-section-continue").getByRole("button").first().click();
  await expectNear(next, laterSec);
});
