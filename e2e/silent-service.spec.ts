import { ids } from "../content/ids";
import { createTestDevice } from "../service/testing/device";
import { expectPlaying } from "./picture";
import { expect, test } from "./scenario";

const SILENT = { path: "/v1/*", silent: true };
/** Less than the client gives a single response, and more than a busy machine needs to find out. */
const FOUND_OUT = { timeout: 13_000 };

for (const device of ["tv", "phone"] as const) {
  test(`nobody waits for a silent service on a ${device} that can do without it`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.answer(SILENT);
    await service.signIn("prf_noor");
    await app.open();
    await expect(app.page.getByText("Pick a story")).toBeVisible(FOUND_OUT);

    await service.answer();
    const rules = app.page.waitForResponse("**/policy");
    await app.open();
    await (await rules).finished();
    await service.signIn();
    await app.open();
    await expect(app.page.getByText("Top 10").first()).toBeVisible();
    await service.signIn("prf_noor");
    await service.answer({ path: "/v1/me/profiles/*", silent: true });
    await app.open();
    await expect(app.page.getByText("Pick a story")).toBeVisible(FOUND_OUT);

    await service.answer(SILENT);
    await app.open(`/title/${ids.title("pearl-ledger")}`);
    await expect(app.page.getByText("This title isn't available on this profile.")).toBeVisible(FOUND_OUT);

    await service.answer();
    await service.signIn();
    await app.open(`/title/${ids.title("last-dhow")}`);
    await service.answer(SILENT);
    await app.page.getByRole("button", { name: "Play", exact: true }).click();
    await expect(app.page.locator("video")).toBeAttached(FOUND_OUT);
    await expectPlaying(app);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`a title that the service is late with shows on a ${device}, and then the viewer's place in it`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    const other = createTestDevice(service.apiUrl);
    await other.signIn();
    const { sessionId } = await other.startPlayback(ids.episode("pearl-ledger", 2, 1));
    await other.stopSession(sessionId, 900);

    await service.answer({ path: "/v1/titles/*", held: true });
    await service.signIn();
    await app.open(`/title/${ids.title("pearl-ledger")}`);
    const play = app.page.getByRole("button", { name: "Play S1 E1" });
    await expect(play).toBeVisible(FOUND_OUT);
    const episode = app.page.getByRole("button", { name: /The Weight of Water/ });
    await expect(episode).toBeVisible(FOUND_OUT);
    if (device === "tv") {
      await tv.expectFocus("tv.TvTitle.play");
      await tv.press("right", "select");
      await expect(episode).toBeFocused();
    }

    await service.answer();
    await expect(app.page.getByRole("button", { name: "Resume S2 E1" })).toBeAttached();
    await app.page.waitForTimeout(500);
    await expect(episode).toBeVisible();
    if (device === "tv") await expect(episode).toBeFocused();
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`My list shows on a ${device} what was put on it there, while the service is late with the rest`, async ({
    service,
    tv,
    phone,
  }) => {
    const app = device === "tv" ? tv : phone;
    await service.signIn();
    await app.open(`/title/${ids.title("last-dhow")}`);
    await app.page.getByRole("button", { name: /My list/ }).click();
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn();
    await other.addToMyList(ids.title("pearl-ledger"));

    await service.answer({ path: "/v1/me/rows/*", held: true });
    await app.open("/account/my-stuff");
    const count = app.byId("mystuff-count");
    await expect(count).toHaveText("1 title", FOUND_OUT);
    await service.answer();
    await expect(count).toHaveText("2 titles");
  });
}
