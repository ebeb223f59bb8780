import { describe, expect, it } from "vitest";
import { validateRelease } from "vyx-common/models/content";
import type { SyncChange } from "vyx-common/models/local-first";
import { reachedMedia } from "../http/reached-media";
import { testService } from "../testing/test-service";

const service = testService();
const mark = (itemId: string, at = "2026-03-10T18:00:00.000Z"): SyncChange => ({
  key: `${itemId} ${at}`,
  kind: "myList",
  op: "add",
  itemId,
  baseVersion: 0,
  at,
});

describe("a screen", () => {
  it("shows what the profile may see, whatever the request names", async () => {
    const device = service.device();
    const titlesOf = async (audience: "adult" | "signed-out") => {
      const { sections } = await device.getScreen("home", {
        audience,
        maxMaturityRank: 5,
        platform: "androidtv",
        v: 1,
      });
      return sections.flatMap(({ items }) => items.map(({ id }) => id));
    };
    const everything = ["ttl_kite", "ttl_night", "ttl_harbour", "ttl_locked"];
    expect(await titlesOf("signed-out")).toEqual(everything);
    await device.signIn();
    expect(await titlesOf("adult")).toEqual(everything);
    await device.setActiveProfile("prf_noor");
    expect(await titlesOf("adult")).toEqual(["ttl_kite"]);
    await expect(device.getTitle("ttl_night")).rejects.toMatchObject({ status: 404, code: "NOT_FOUND" });
  });

  it("names the viewer's own rows, which may fill later", async () => {
    const device = service.device();
    const rowKeys = async () =>
      (await device.getScreen("home", { audience: "adult" })).sections.flatMap(({ rowKey }) => rowKey ?? []);
    expect(await rowKeys()).toEqual([]);
    await device.signIn();
    expect(await rowKeys()).toEqual(["continue", "my-list", "because"]);
  });

  it("speaks the reader's language", async () => {
    const title = await service.device({ locale: "ar" }).getTitle("ttl_kite");
    expect(title.name).toBe("The Red Kite (عربي)");
  });
});

describe("what a viewer watched", () => {
  const watch = async (device: ReturnType<typeof service.device>, id: string, positionSec: number) => {
    const { sessionId } = await device.startPlayback(id);
    await device.stopSession(sessionId, positionSec);
    service.pass(60);
  };

  it("leads on from episode to episode, on the title page, in the row and at the next start", async () => {
    const device = service.device();
    await device.signIn();
    await watch(device, "ttl_harbour", 600);
    expect(await device.getTitle("ttl_harbour")).toMatchObject({
      resume: { episodeId: "epi_11", seasonNumber: 1, episodeNumber: 1, positionSec: 600, durationSec: 2400 },
    });
    await watch(device, "ttl_harbour", 2350);
    expect(await device.getTitle("ttl_harbour")).toMatchObject({
      resume: { episodeId: "epi_12", positionSec: 0 },
    });
    expect((await device.getPersonalRow("continue")).items).toMatchObject([
      { id: "ttl_harbour", episode: { id: "epi_12" }, progress: { positionSec: 0, durationSec: 2400 } },
    ]);
    expect(await device.startPlayback("ttl_harbour")).toMatchObject({ episodeId: "epi_12" });
    const { episodes } = await device.getSeasonEpisodes("ttl_harbour", 1);
    expect(episodes.map(({ state }) => state)).toEqual(["watched", "unwatched"]);
  });

  it("fills the rows, the latest first, and can be taken out and put back", async () => {
    const device = service.device();
    await device.signIn();
    await watch(device, "ttl_kite", 5200);
    await watch(device, "ttl_night", 100);
    const idsOf = async (row: string) => (await device.getPersonalRow(row)).items.map(({ id }) => id);
    expect(await idsOf("continue")).toEqual(["ttl_night"]);
    expect(await idsOf("history")).toEqual(["ttl_kite"]);
    expect(await device.getPersonalRow("because")).toMatchObject({
      basedOn: { name: "Night Ferry" },
      items: [{ id: "ttl_harbour" }],
    });
    const removed = await device.removeRowItem("continue", "ttl_night");
    expect(await idsOf("continue")).toEqual([]);
    await device.restoreRowItem("continue", "ttl_night", removed);
    expect((await device.getPersonalRow("continue")).items[0]?.progress?.positionSec).toBe(100);
    expect(await device.removeRowItem("history", "ttl_night")).toBeNull();
  });
});

it("My list is sorted as requested, with its total", async () => {
  const device = service.device();
  await device.signIn();
  const items = ["ttl_kite", "ttl_night", "ttl_harbour"].map((id, index) =>
    mark(id, `2026-03-0${index + 1}T00:00:00.000Z`),
  );
  await device.postSync({ items });
  const idsOf = async (options = {}) =>
    (await device.getPersonalRow("my-list", undefined, options)).items.map(({ id }) => id);
  expect(await idsOf()).toEqual(["ttl_harbour", "ttl_night", "ttl_kite"]);
  expect(await idsOf({ sort: "az" })).toEqual(["ttl_harbour", "ttl_night", "ttl_kite"]);
  expect(await idsOf({ sort: "year" })).toEqual(["ttl_night", "ttl_harbour", "ttl_kite"]);
  expect(await device.getPersonalRow("my-list", undefined, { limit: 1 })).toMatchObject({ total: 3 });
  await device.removeRowItem("my-list", "ttl_night");
  expect(await device.getTitle("ttl_night")).toMatchObject({ inMyList: false, versions: { myList: 2 } });
});

it("a client that reaches this machine by its address finds pictures and streams there", async () => {
  const { apiUrl, mediaUrl } = service.urls();
  const byAddress = (url: string) => url.replace("localhost", "127.0.0.1");
  const title = await (await fetch(`${byAddress(apiUrl)}/v1/titles/ttl_kite`)).text();
  expect(title).toContain(`"${byAddress(mediaUrl)}/`);
  expect(title).not.toContain("localhost");
});

it("a device that reaches this machine by its address gets a release that it can use, with streams there", async () => {
  const { apiUrl, mediaUrl } = service.urls();
  const raw = await (await fetch(`${apiUrl}/v1/content/current.json`)).text();
  const device = { headers: { host: "192.0.2.7:3190" } };
  const reached = reachedMedia({ status: 200, raw }, device, new URL(mediaUrl).host);
  const release = JSON.parse(String(reached.raw));
  expect(validateRelease(release).errors).toEqual([]);
  expect(release.titles.ttl_kite.stream.hls).toMatch(/^http:\/\/192\.0\.2\.7:\d+\/media\/film\/main\.m3u8$/);
});

it("the content host serves the release with its tag and the media server's address", async () => {
  const { apiUrl, mediaUrl } = service.urls();
  const current = (headers = {}) => fetch(`${apiUrl}/v1/content/current.json`, { headers });
  const first = await current();
  const etag = first.headers.get("etag") ?? "";
  expect(etag).toMatch(/^W\/"[0-9a-f]{32}"$/);
  const release = await first.json();
  expect(release.titles.ttl_kite.stream.hls).toBe(`${mediaUrl}/media/film/main.m3u8`);
  expect((await current({ "if-none-match": etag })).status).toBe(304);
  await service.control("PATCH", "state", { contentVersion: 2922 });
  expect(await (await current({ "if-none-match": etag })).json()).toMatchObject({ v: 2922 });
  expect(await service.device().getConfig()).toMatchObject({ contentVersion: 2922 });
  expect(await service.device().getScreen("home", {})).toMatchObject({ contentVersion: 2922 });
});
