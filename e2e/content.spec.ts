import { readFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import type { OutboxItem } from "vyx-common/models/local-first";
import { ids } from "../content/ids";
import { BUILT_MEDIA_HOST } from "../service/built-hosts";
import { createTestDevice } from "../service/testing/device";
import { pullPlug } from "./pull-plug";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const TITLE = ids.title("pearl-ledger");
const MY_LIST = "tv.TvTitle.myList";
const SYNC = "/v1/me/sync";
const RELEASE = "/v1/content/current.json";
const PICTURES = "/media/assets/";

/** Lets the page reach nothing but the application's own files. Returns the other addresses that it requested. */
async function cutOff({ page }: Application, { clientUrl }: ServiceControls): Promise<URL[]> {
  const asked: URL[] = [];
  const isOutside = (url: URL) => url.protocol.startsWith("http") && url.origin !== new URL(clientUrl).origin;
  await page.route(isOutside, (route) => {
    asked.push(new URL(route.request().url()));
    return route.abort("connectionrefused");
  });
  return asked;
}

const pictures = (page: Page) =>
  page.evaluate(() => {
    const all = [...document.images];
    return { some: all.length > 0, broken: all.filter((image) => !image.naturalWidth).map(({ src }) => src) };
  });

test("a first start with every server off has a whole catalogue, pictures included", async ({
  tv,
  service,
}) => {
  const asked = await cutOff(tv, service);
  await tv.open();
  await expect(tv.byId("tv-home-section-top10")).toContainText("Top 10");
  await expect(tv.byId("tv-home-section-live-now")).toContainText("On now");
  await expect.poll(() => pictures(tv.page)).toEqual({ some: true, broken: [] });
  await tv.open(`/title/${TITLE}`);
  await expect(tv.byId("tv-title-name")).toHaveText("The Pearl Ledger");
  await expect(tv.byId("tv.TvTitle.episodeCard.5")).toBeAttached();
  await expect.poll(() => pictures(tv.page)).toEqual({ some: true, broken: [] });
  expect(asked.filter(({ port }) => port === new URL(service.mediaUrl).port)).toEqual([]);
});

const sent = async (service: ServiceControls) =>
  (await service.requests())
    .filter(({ method, path }) => method === "POST" && path === SYNC)
    .flatMap(({ body }) => (body as { items: OutboxItem[] }).items);

/** Layla's list as another device sees it. */
async function listAtService({ apiUrl }: ServiceControls): Promise<string[]> {
  const device = createTestDevice(apiUrl, { deviceId: "another" });
  await device.signIn();
  return (await device.getPersonalRow("my-list")).items.map(({ id }) => id);
}

test.describe("when the plug is pulled", () => {
  test("right after a change, the change is there and is sent", async ({ tv, service }) => {
    await service.signIn();
    await tv.open(`/title/${TITLE}`);
    const before = await listAtService(service);
    expect(before).not.toContain(TITLE);
    await tv.byId(MY_LIST).click();
    const next = await pullPlug(tv, service);
    await next.open(`/title/${TITLE}`);
    await expect(next.byId(MY_LIST)).toHaveAttribute("aria-pressed", "true");
    await expect.poll(() => listAtService(service)).toEqual([TITLE, ...before]);
  });

  test("before the service's response to a change, it still counts once", async ({ tv, service }) => {
    await service.signIn();
    await tv.open(`/title/${TITLE}`);
    const before = await listAtService(service);
    await service.answer({ path: SYNC, delayMs: 60_000 });
    await tv.byId(MY_LIST).click();
    // What waits is sent when the application returns to the front.
    await tv.setVisibility("visible");
    await expect.poll(() => sent(service)).toHaveLength(1);
    const next = await pullPlug(tv, service);
    await service.answer();
    await next.open(`/title/${TITLE}`);
    await expect.poll(() => sent(service)).toHaveLength(2);
    const [first, again] = await sent(service);
    expect(again?.key).toBe(first?.key);
    expect(await listAtService(service)).toEqual([TITLE, ...before]);

    await next.byId(MY_LIST).click();
    await next.setVisibility("visible");
    await expect.poll(() => listAtService(service)).toEqual(before);
  });

  test("while a release arrives, it is whole in the end, with its pictures", async ({ tv, service }) => {
    // It takes five starts.
    test.slow();
    const body = readFileSync(".run/content/next-release.json", "utf8");
    await service.answer(
      { path: RELEASE, status: 200, body: body.replaceAll(BUILT_MEDIA_HOST, new URL(service.mediaUrl).host) },
      { path: `${PICTURES}*`, delayMs: 200 },
    );
    const arrival = (part: string) => (page: Page) =>
      page.waitForResponse((response) => response.url().includes(part));
    const isKept = (page: Page) =>
      page.waitForFunction(() => location.host && localStorage.getItem("content.release"));
    const newPictures = (page: Page) =>
      page.locator('img[src^="blob:"]').nth(10).waitFor({ state: "attached" });

    let app = tv;
    for (const moment of [arrival(RELEASE), isKept, arrival(PICTURES), newPictures]) {
      const reached = moment(app.page);
      app.open().catch(() => {});
      await reached;
      app = await pullPlug(app, service);
    }
    await cutOff(app, service);
    await app.open();
    await newPictures(app.page);
    await expect.poll(() => pictures(app.page)).toEqual({ some: true, broken: [] });
  });
});
