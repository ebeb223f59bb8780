import { ids } from "../content/ids";
import { expectNear } from "./picture";
import { type Application, expect, test } from "./scenario";

const FILM = ids.title("last-dhow");
const PLAYED_SEC = 900;

/** Begins somewhere by a link, as nobody would want to have to do again. */
async function watchFrom(app: Application, startSec: number) {
  await app.open(`/play/${FILM}?startSec=${startSec}`);
  await expectNear(app, startSec);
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
