import { ids } from "../content/ids";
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
