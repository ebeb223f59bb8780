import { readFileSync } from "node:fs";
import type { ContentRelease } from "vyx-common/models/content";
import { expectPlaying } from "./picture";
import { expect, test } from "./scenario";

const SAMPLE: ContentRelease = JSON.parse(readFileSync(".run/content/release.json", "utf8"));
const SAMPLE_NAMES = Object.values(SAMPLE.titles).flatMap(({ name }) => [name.en, name.ar]);

const LATE_CONTENT = { path: "/v1/content/*", delayMs: 3000 };

// A client that was built for another service, whose operator brought no content for it.
test.use({
  serviceOptions: {
    clientDir: ".run/operator-client",
    releaseFile: ".run/content/operator-release.json",
  },
});

for (const device of ["tv", "phone"] as const) {
  test.describe(`on a ${device}`, () => {
    test("another service's viewers see its titles alone, and play them", async ({ service, tv, phone }) => {
      const app = device === "tv" ? tv : phone;
      await service.answer(LATE_CONTENT);
      await app.page.addInitScript((names) => {
        const seen = new Set<string>();
        Object.assign(globalThis, { seen });
        new MutationObserver(() => {
          const text = document.body?.textContent ?? "";
          for (const name of names) if (text.includes(name)) seen.add(name);
        }).observe(document, { childList: true, subtree: true });
      }, SAMPLE_NAMES);
      await app.open();
      const film = app.page.getByRole("button", { name: /Harbour Story 14/ }).first();
      await film.click();
      await app.screen("Title").getByRole("button", { name: "Play" }).first().click();
      await expectPlaying(app);
      expect(await app.page.evaluate("[...globalThis.seen]")).toEqual([]);
    });

    test("a guest's first Play waits for the configuration that allows it", async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      await service.answer({ path: "/v1/config", held: true });
      await app.open();
      await app.page
        .getByRole("button", { name: /Harbour Story 14/ })
        .first()
        .click();
      await app.screen("Title").getByRole("button", { name: "Play" }).first().click();
      await expect(app.screen("Title")).toBeHidden();
      await service.answer();
      await expectPlaying(app);
      await expect(app.screen("Player")).toBeVisible();
    });

    test("a first start without the service shows the home once its content is there", async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      await service.answer(LATE_CONTENT, { path: "/v1/*", status: 0 });
      await app.open();
      await expect(app.page.getByText(/Harbour Story/).first()).toBeVisible();
    });

    test("content that comes late changes no home on show, and is there once the viewer returns", async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      const hero = app.byId(device === "tv" ? "tv-home-hero-dots" : "modern-hero");
      await service.answer(LATE_CONTENT);
      const late = app.page.waitForResponse("**/v1/content/current.json");
      await app.open();
      const film = app.page.getByRole("button", { name: /Harbour Story 14/ }).first();
      await expect(film).toBeVisible();
      await (await late).finished();
      await app.page.waitForTimeout(1000);
      await expect(hero).toHaveCount(0);
      await film.click();
      await expect(app.screen("Title")).toBeVisible();
      if (device === "tv") await app.press("back");
      else await app.byId("title-back").click();
      await expect(hero).toBeVisible();
    });

    test("a first start says that the service is silent, and shows the home once it responds", async ({
      service,
      tv,
      phone,
    }) => {
      const app = device === "tv" ? tv : phone;
      await service.answer({ path: "/v1/*", silent: true });
      await app.open();
      // Sooner than the requests give up.
      await expect(app.page.getByText("We couldn't load this.")).toBeVisible({ timeout: 13_000 });
      await service.answer();
      await expect(app.page.getByText(/Harbour Story/).first()).toBeVisible({ timeout: 40_000 });
    });
  });
}
