import { describe, expect, it, vi } from "vitest";
import type { SeasonPage, TitlePage } from "vyx-common/models/content";
import { ApiError } from "vyx-common/models/service";
import { createTitleStore, type TitlePlan, type TitleSources } from "./title-store";

const PHONE: TitlePlan = { firstSeason: false, related: true, keepsSeason: true };
const TV: TitlePlan = { firstSeason: true, related: false, keepsSeason: false };

const page = (resumedSeason?: number) =>
  ({
    id: "t1",
    seasons: [1, 2, 3].map((number) => ({ number })),
    versions: {},
    ...(resumedSeason && { resume: { seasonNumber: resumedSeason } }),
  }) as unknown as TitlePage;
/** The device's own. */
const heldPage: TitlePage = { ...page(), versions: undefined };

const season = (number: number) => ({ season: { number }, episodes: [] }) as unknown as SeasonPage;
const DOWN = new ApiError(0, "NETWORK");

interface Request {
  key: string;
  settle(answer: unknown): void;
}

/** Responds when the test says so, to the oldest request first. */
function titleService(plan: TitlePlan) {
  let waiting: Request[] = [];
  const ask =
    (kind: string) =>
    (_titleId: string, of?: unknown): Promise<never> =>
      new Promise((resolve, reject) => {
        const settle = (answer: unknown) =>
          answer instanceof Error ? reject(answer) : resolve(answer as never);
        waiting.push({ key: typeof of === "number" ? `${kind} ${of}` : kind, settle });
      });
  const standIns: (() => void)[] = [];
  const notePage = vi.fn();
  const sources: TitleSources = {
    getTitle(standIn, titleId) {
      standIns.push(() => standIn(heldPage));
      return ask("title")(titleId);
    },
    getSeasonEpisodes(standIn, titleId, number) {
      standIns.push(() => standIn(season(number)));
      return ask("season")(titleId, number);
    },
    getRelatedTitles: ask("related"),
    notePage,
  };
  return {
    title: createTitleStore("t1", plan, sources),
    notePage,
    /** The service is late with what was requested until now. */
    late() {
      for (const standIn of standIns.splice(0)) standIn();
    },
    open: () => waiting.map(({ key }) => key),
    /** `skipped` requests of the same kind wait on. */
    async answer(key: string, answer: unknown, skipped = 0) {
      const request = waiting.filter((candidate) => candidate.key === key)[skipped];
      if (!request) throw new Error(`Nobody asked for ${key}`);
      waiting = waiting.filter((candidate) => candidate !== request);
      request.settle(answer);
      await new Promise((done) => setTimeout(done));
    },
  };
}

describe("opening", () => {
  it("reads what a phone shows with the page", async () => {
    const { title, answer, open, notePage } = titleService(PHONE);
    title.open();
    await answer("title", page(2));
    expect(open()).toEqual(["season 2", "related"]);
    expect(notePage).toHaveBeenCalledOnce();
    expect(title.state()).toMatchObject({ page: { status: "ready" }, chosen: 2 });
  });

  it("reads the first season too for a television's main button", async () => {
    const { title, answer, open } = titleService(TV);
    title.open();
    await answer("title", page(3));
    expect(open()).toEqual(["season 1", "season 3"]);
  });

  it("begins anew after a failure", async () => {
    const { title, answer } = titleService(PHONE);
    title.open();
    await answer("title", new ApiError(404, "NOT_FOUND"));
    expect(title.state().page.status).toBe("unavailable");
    title.retry();
    expect(title.state().page.status).toBe("loading");
    await answer("title", DOWN);
    expect(title.state().page.status).toBe("error");
    title.retry();
    await answer("title", page());
    expect(title.state().page.status).toBe("ready");
  });

  it("takes no answer once the viewer has left", async () => {
    const { title, answer, notePage } = titleService(PHONE);
    const close = title.open();
    close();
    await answer("title", page());
    expect(title.state().page.status).toBe("loading");
    expect(notePage).not.toHaveBeenCalled();
  });
});

async function opened(plan: TitlePlan) {
  const service = titleService(plan);
  service.title.open();
  await service.answer("title", page());
  await service.answer("season 1", season(1));
  return service;
}

describe("a late service", () => {
  it.each([
    ["a page", page(2), { status: "ready", page: page(2) }],
    ["a failure", new ApiError(500, "INTERNAL"), { status: "ready", page: heldPage }],
    ["a refusal", new ApiError(404, "NOT_FOUND"), { status: "unavailable" }],
  ])("leaves the device's page on show until it responds with %s", async (_, response, shown) => {
    const { title, answer, late } = titleService(TV);
    title.open();
    late();
    expect(title.state()).toMatchObject({ page: { page: heldPage }, seasons: { 1: { status: "loading" } } });
    late();
    expect(title.state().seasons[1]).toMatchObject({ status: "ready" });
    await answer("title", response);
    expect(title.state().page).toEqual(shown);
  });

  it("is no reason to leave an earlier failure on show", async () => {
    const { title, answer, late } = titleService(PHONE);
    title.open();
    await answer("title", new ApiError(500, "INTERNAL"));
    title.reload();
    late();
    expect(title.state().page).toEqual({ status: "ready", page: heldPage });
  });

  it("leaves on show what it responded before", async () => {
    const { title, answer, late } = titleService(TV);
    title.open();
    await answer("title", page(2));
    title.reload();
    late();
    expect(title.state().page).toEqual({ status: "ready", page: page(2) });
  });
});

describe("seasons", () => {
  it("shows the one that was chosen last, whichever answers first", async () => {
    const { title, answer } = await opened(PHONE);
    title.choose(2);
    title.choose(3);
    await answer("season 3", season(3));
    await answer("season 2", season(2));
    expect(title.state().chosen).toBe(3);
    expect(title.state().seasons[3]).toMatchObject({ status: "ready", season: season(3) });
  });

  it("reads each once, and again after a failure", async () => {
    const { title, answer, open } = await opened(TV);
    title.choose(2);
    title.choose(1);
    title.choose(2);
    expect(open()).toEqual(["season 2"]);
    await answer("season 2", DOWN);
    expect(title.state().seasons[2]).toEqual({ status: "error" });
    title.reload();
    await answer("title", page());
    expect(title.state().seasons[2]).toEqual({ status: "error" });
    await answer("season 1", season(1));
    await answer("season 2", DOWN);
    title.retrySeason(2);
    expect(title.state().seasons[2]).toEqual({ status: "loading" });
    expect(open()).toEqual(["season 2"]);
  });
});

describe("reading again", () => {
  it("keeps what is shown when it fails", async () => {
    const { title, answer } = await opened(PHONE);
    const { page: before, seasons } = title.state();
    title.reload();
    await answer("title", DOWN);
    expect(title.state()).toMatchObject({ page: before, seasons });

    title.reload();
    await answer("title", page());
    await answer("season 1", DOWN);
    expect(title.state()).toMatchObject({ seasons });
  });

  it.each([
    ["stays with the season on show on phones", PHONE, 1],
    ["follows the viewer on televisions", TV, undefined],
  ])("%s", async (_, plan, chosen) => {
    const { title, answer } = await opened(plan);
    title.reload();
    await answer("title", page(2));
    expect(title.state().chosen).toBe(chosen);
  });

  it("lets no older answer undo a newer one", async () => {
    const { title, answer } = await opened(TV);
    title.reload();
    title.reload();
    await answer("title", page(2));
    await answer("title", page(3));
    expect(title.state()).toMatchObject({ page: { page: page(3) } });
  });

  it.each([
    ["an older page", page()],
    ["a failure", DOWN],
  ])("isn't undone by %s from the first reading", async (_, late) => {
    const { title, answer } = titleService(PHONE);
    title.open();
    title.reload();
    const first = "title";
    // The second request is answered first.
    await answer(first, page(2), 1);
    await answer(first, late);
    expect(title.state()).toMatchObject({ page: { page: page(2) }, chosen: 2 });
  });

  it("leaves no season half read", async () => {
    const { title, answer, open } = await opened(TV);
    title.reload();
    await answer("title", page(2));
    title.stopReload();
    await answer("season 2", season(2));
    title.reload();
    await answer("title", DOWN);
    expect(open()).toContain("season 2");
  });

  it("reads a season that isn't on show when the viewer turns to it", async () => {
    const { title, answer, open } = await opened(PHONE);
    title.choose(2);
    await answer("season 2", season(2));
    title.choose(3);
    title.reload();
    await answer("title", page());
    title.choose(2);
    expect(open()).toContain("season 2");
  });

  it.each([
    ["phone", PHONE],
    ["television", TV],
  ])(
    "keeps the first episode that a %s's main button plays while another season is on show",
    async (_, plan) => {
      const { title, answer } = await opened(plan);
      const { 1: first } = title.state().seasons;
      title.choose(2);
      await answer("season 2", season(2));
      title.reload();
      await answer("title", page());
      await answer("season 1", DOWN);
      expect(title.state().seasons[1]).toBe(first);
    },
  );

  it("reads the first season once there is nothing to resume", async () => {
    const { title, answer, open } = titleService(PHONE);
    title.open();
    await answer("title", page(2));
    await answer("season 2", season(2));
    title.reload();
    await answer("title", page());
    expect(open()).toContain("season 1");
  });
});
