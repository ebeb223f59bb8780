/*
 * Drives the home store against a fake service whose requests stay open until a test answers or
 * fails them, which lets tests choose the order in which answers arrive. The helper homeOf starts
 * a store for a viewer and returns short ways to read what it shows. Requests are recorded in the
 * order made, so an index names a particular one. The tests cover when a new screen replaces the
 * shown one, how personal rows survive failures and late answers, what a change of a child's rules
 * drops, and when older content is read again.
 */
import "vyx-common/brand/pandovira";
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { AudienceScreen, PersonalRow, ScreenQuery } from "vyx-common/models/content";
import type { ShownScreen } from "vyx-common/models/home";
import { ApiError } from "vyx-common/models/service";
import { createHomeStore, type HomeSources } from "./home-store";
import type { HomeViewer } from "./shown-home";

/**
 * Each row key yields one personal section whose rows the store has to request separately. The
 * cast lets the screen leave out fields that these tests don't need.
 */
const screenOf = (contentVersion: number, audience = "adult", rowKeys: readonly string[] = ["continue"]) =>
  ({
    key: "home",
    audience,
    contentVersion,
    sections: rowKeys.map((rowKey) => ({ id: rowKey, type: "rail", personal: true, rowKey, items: [] })),
  }) as unknown as AudienceScreen;

const rowOf = (...names: string[]) =>
  ({ total: names.length, items: names.map((name) => ({ name })) }) as unknown as PersonalRow;

const layla: HomeViewer = {
  profile: { id: "layla", kind: "adult" },
  policy: null,
  locale: "en",
  ready: true,
  contentVersion: 1,
};
/**
 * Not ready and without a policy: a kids profile whose rules haven't arrived yet.
 */
const noor: HomeViewer = { ...layla, profile: { id: "noor", kind: "kids" }, ready: false };
const policy = { ageBand: "5-8", maxMaturityRank: 1 } as const;
/**
 * The same child under the rules for an older age band, already known. Switching between this
 * policy and the one above changes the rules without changing the profile.
 */
const olderNoor: HomeViewer = { ...noor, policy: { ageBand: "9-12", maxMaturityRank: 2 }, ready: true };

/**
 * One recorded request. Both answer and fail return a promise to await, so the test goes on after
 * the store has dealt with the outcome.
 */
interface Asked<Answer> {
  what: string;
  signal?: AbortSignal;
  answer(value: Answer): Promise<void>;
  fail(status?: number): Promise<void>;
}

/** A service that answers when the test says so. */
function service() {
  const screens: (Asked<AudienceScreen> & { query: ScreenQuery })[] = [];
  const rows: Asked<PersonalRow>[] = [];
  // A timer callback runs after the promise callbacks already queued, including those they queue
  // in turn. Awaiting it lets the store finish its chain of steps without the test knowing how
  // many there are.
  const settled = () => new Promise<void>((done) => setTimeout(done));

  function ask<Answer>(what: string, signal?: AbortSignal) {
    // Empty functions to begin with, since the compiler can't see that the promise's executor
    // replaces them before they are used. The executor runs synchronously, so the real ones are in
    // place when the request is returned.
    let resolve: (answer: Answer) => void = () => {};
    let reject: (error: unknown) => void = () => {};
    const promise = new Promise<Answer>((...settle) => {
      [resolve, reject] = settle;
    });
    const asked: Asked<Answer> = {
      what,
      signal,
      // Nothing here looks at the signal, so an aborted request can still be answered. That is how
      // the tests show that the store itself ignores such an answer.
      answer(value) {
        resolve(value);
        return settled();
      },
      fail(status = 500) {
        reject(new ApiError(status, "X"));
        return settled();
      },
    };
    return { asked, promise };
  }

  const reads: HomeSources["reads"] = {
    getScreen(key, query, signal) {
      const { asked, promise } = ask<AudienceScreen>(key, signal);
      // The copy adds the query, and its answer and fail still settle the promise returned here.
      screens.push({ ...asked, query });
      return promise;
    },
    getPersonalRow(rowKey, signal) {
      const { asked, promise } = ask<PersonalRow>(rowKey, signal);
      rows.push(asked);
      return promise;
    },
  };
  return { screens, rows, reads, settled };
}

let server = service();
/**
 * Not put back between tests, so a test that depends on the time sets it first.
 */
let nowMs = 7;
const held = vi.fn<HomeSources["held"]>();
const promoted = vi.fn<HomeSources["promoted"]>();
const written = vi.fn(async () => {});
const onOtherRules = vi.fn();

beforeEach(() => {
  server = service();
  // Reset rather than cleared, because tests give these two return values that would otherwise
  // carry over to the next test. For the other two mocks it is enough to forget their calls.
  held.mockReset();
  promoted.mockReset();
  written.mockClear();
  onOtherRules.mockClear();
});

/**
 * Follows the same viewer right after the start, then lets pending work settle. With an adult
 * viewer the first screen request is then at index 0. The cache never has anything to read, so a
 * screen shown at the start comes from atHand or from held.
 */
async function homeOf(viewer = layla, atHand?: ShownScreen) {
  const cache = { readCachedHomeScreen: async () => undefined, writeCachedHomeScreen: written };
  const home = createHomeStore(
    { reads: server.reads, cache, clock: { now: () => nowMs }, held, promoted, onOtherRules },
    viewer,
    atHand,
  );
  const stop = home.start();
  home.follow(viewer);
  await server.settled();
  const shownVersion = () => home.state().current?.screen.contentVersion;
  const statusOf = (rowKey: string) => home.state().rows[rowKey]?.status;
  const names = (rowKey: string) => {
    const row = home.state().rows[rowKey];
    return row?.status === "ready" ? row.row.items.map(({ name }) => name) : undefined;
  };
  return { home, stop, shownVersion, statusOf, names };
}

const shownAt = (contentVersion: number): ShownScreen => ({
  screen: screenOf(contentVersion),
  receivedAt: 0,
});

describe("an answer", () => {
  // The first answer fills an empty home and is written to the cache under the profile's id.
  // Version 2 then replaces version 1 without a change of route, because a refresh asked for it.
  it("takes its place at once when nothing is shown, nothing changes or the viewer asked", async () => {
    const { home, shownVersion } = await homeOf();
    await server.screens[0]?.answer(screenOf(1));
    expect(shownVersion()).toBe(1);
    expect(written).toHaveBeenCalledWith(expect.objectContaining({ contentVersion: 1 }), "layla");
    const refreshed = home.refresh();
    expect(home.state().refreshing).toBe(true);
    await server.screens[1]?.answer(screenOf(2));
    await refreshed;
    expect([shownVersion(), home.state().refreshing]).toEqual([2, false]);
  });

  it("of another version waits until the viewer leaves", async () => {
    const { home, shownVersion } = await homeOf(layla, shownAt(1));
    await server.screens[0]?.answer(screenOf(2));
    expect(shownVersion()).toBe(1);
    // Moving to the home itself isn't leaving, so version 1 stays; the move to a title is what
    // lets version 2 in.
    home.transition("Home");
    expect(shownVersion()).toBe(1);
    home.transition("Title");
    expect(shownVersion()).toBe(2);
  });

  it("under earlier rules is dropped", async () => {
    const { home, shownVersion } = await homeOf(olderNoor);
    home.follow({ ...olderNoor, policy });
    // The stricter rules abort the request made under the wider ones, and its answer, which still
    // arrives, must not appear.
    expect(server.screens[0]?.signal?.aborted).toBe(true);
    await server.screens[0]?.answer(screenOf(1));
    expect(shownVersion()).toBeUndefined();
    const asked = home.fetchScreen();
    home.follow(olderNoor);
    await server.screens.at(-1)?.fail();
    await asked;
    expect(home.state().error).toBe(false);
  });

  it("that comes after a newer one doesn't replace it, but a refresh shows the newer one", async () => {
    const { home, shownVersion } = await homeOf(layla, shownAt(1));
    await server.screens[0]?.answer(screenOf(1));
    void home.refresh();
    // The new content version makes a third request while the refresh, at index 1, is still open.
    // Version 2 arrives first and waits; the refresh then brings version 1, older than what waits,
    // so the store shows 2 and ends the refreshing state.
    home.follow({ ...layla, contentVersion: 2 });
    await server.screens[2]?.answer(screenOf(2));
    expect(shownVersion()).toBe(1);
    await server.screens[1]?.answer(screenOf(1));
    expect([shownVersion(), home.state().refreshing]).toEqual([2, false]);
    expect(written).toHaveBeenLastCalledWith(expect.objectContaining({ contentVersion: 2 }), "layla");

    // Two requests at once, at indexes 3 and 4, answered in reverse. Version 3 comes last but
    // belongs to the earlier request, so 4 stays.
    for (const _ of [3, 4]) void home.fetchScreen();
    await server.screens[4]?.answer(screenOf(4));
    await server.screens[3]?.answer(screenOf(3));
    expect(shownVersion()).toBe(4);
  });

  // A failure sets the error flag beside the screen and leaves the screen in place; the next
  // success clears the flag.
  it("that fails leaves what is shown", async () => {
    const { home, shownVersion } = await homeOf(layla, shownAt(1));
    await server.screens[0]?.fail();
    expect([home.state().error, shownVersion()]).toEqual([true, 1]);
    void home.fetchScreen();
    await server.screens[1]?.answer(screenOf(1));
    expect(home.state().error).toBe(false);
  });
});

it("asks again when the content's version moves, not when it becomes known", async () => {
  const { home } = await homeOf({ ...layla, contentVersion: undefined });
  // From unknown to 7 there is nothing to compare, so the first request suffices. From 7 to 8 the
  // content has moved, and the new request carries the 8.
  home.follow({ ...layla, contentVersion: 7 });
  expect(server.screens).toHaveLength(1);
  home.follow({ ...layla, contentVersion: 8 });
  expect(server.screens.map(({ query }) => query.v)).toEqual([undefined, 8]);
});

it("shows what the device holds when the first state had nothing", async () => {
  held.mockReturnValue(shownAt(4));
  expect((await homeOf()).shownVersion()).toBe(4);
});

// Equal isn't newer: with 5 shown, a promoted 5 or 4 is passed over and 6 is taken, each on
// leaving the home.
it("takes a promoted home only when it is newer", async () => {
  const { home, shownVersion } = await homeOf(layla, shownAt(5));
  promoted.mockReturnValue(shownAt(5));
  home.transition("Title");
  promoted.mockReturnValue(shownAt(4));
  home.transition("Title");
  expect(shownVersion()).toBe(5);
  promoted.mockReturnValue(shownAt(6));
  home.transition("Title");
  expect(shownVersion()).toBe(6);
});

describe("personal rows", () => {
  it("keep their cards while they are read again, also when that fails", async () => {
    const { home, names, statusOf } = await homeOf(layla, shownAt(1));
    // The row is being loaded as soon as a screen with it is shown, before any answer to the
    // screen request.
    expect(statusOf("continue")).toBe("loading");
    await server.rows[0]?.answer(rowOf("at 5 min"));
    home.rereadRows();
    // Still the old cards, not a loading state, though a second read is under way. The failure
    // that follows leaves them too, and a third read replaces them.
    expect(names("continue")).toEqual(["at 5 min"]);
    await server.rows[1]?.fail();
    expect(names("continue")).toEqual(["at 5 min"]);
    home.rereadRows();
    await server.rows[2]?.answer(rowOf("at 40 min"));
    expect(names("continue")).toEqual(["at 40 min"]);
  });

  it("never go back to an older answer that comes late", async () => {
    const { home, names } = await homeOf(layla, shownAt(1));
    home.rereadRows();
    // The second request answers first. The first one's cards come later but are older, so they
    // are dropped.
    await server.rows[1]?.answer(rowOf("new"));
    await server.rows[0]?.answer(rowOf("old"));
    expect(names("continue")).toEqual(["new"]);
  });

  it("show an answer though a later request fails", async () => {
    const { home, names } = await homeOf(layla, shownAt(1));
    home.rereadRows();
    // The earlier request may still fill the row while a later one is open, as nothing newer has
    // been shown. The later one's failure then takes nothing away.
    await server.rows[0]?.answer(rowOf("first"));
    expect(names("continue")).toEqual(["first"]);
    await server.rows[1]?.fail();
    expect(names("continue")).toEqual(["first"]);
  });

  it("follow new rules of a child", async () => {
    const { home, names } = await homeOf(olderNoor, { screen: screenOf(1, "kids-9-12"), receivedAt: 0 });
    home.follow({ ...olderNoor, policy });
    // This row was requested under the rules for older children, so its cards must not reach the
    // younger band.
    await server.rows[0]?.answer(rowOf("for older children"));
    expect(names("continue")).toBeUndefined();
  });

  it("of a kids profile load after its policy arrived", async () => {
    const stored = { screen: screenOf(1, "kids-5-8"), receivedAt: 0, fetchedFor: "noor" };
    const { home, statusOf, names } = await homeOf(noor, stored);
    // Until the viewer is ready no screen is requested, since the query needs the audience and
    // maturity rank that come with the policy.
    expect(server.screens).toHaveLength(0);
    home.follow({ ...noor, policy, ready: true });
    await server.settled();
    expect(server.screens[0]?.query).toMatchObject({ audience: "kids-5-8", maxMaturityRank: 1 });
    // The first row request is given up once the policy is there, and a second one, at index 1,
    // brings the cards.
    expect([server.rows[0]?.signal?.aborted, statusOf("continue")]).toEqual([true, "loading"]);
    await server.rows[1]?.answer(rowOf("a"));
    expect(names("continue")).toEqual(["a"]);

    // A spell of not being ready under unchanged rules doesn't throw the loaded cards away.
    home.follow({ ...noor, policy, ready: false });
    home.follow({ ...noor, policy, ready: true });
    expect(names("continue")).toEqual(["a"]);
  });
});

it("ends its requests with the screen", async () => {
  const { home, stop } = await homeOf(layla, shownAt(1));
  stop();
  // Stopping aborts the screen and row requests alike, and the screen answer that still comes
  // changes nothing.
  expect([server.screens[0]?.signal?.aborted, server.rows[0]?.signal?.aborted]).toEqual([true, true]);
  await server.screens[0]?.answer(screenOf(1));
  expect(home.state().current).toEqual(shownAt(1));
});

describe("what was read earlier", () => {
  // The service's own time is fixed at 20:00, so an end at 20:30 means 30 minutes after the answer
  // was received. The test's clock counts from 0, nowhere near these dates, so it is the span that
  // counts and not the date.
  const endingAt = (end: string) => {
    const news = { kind: "channel", id: "news", onNow: { end } };
    const screen = screenOf(1);
    const sections = [...screen.sections, { id: "now", type: "channels", personal: false, items: [news] }];
    return { ...screen, generatedAt: "2026-03-09T20:00:00Z", sections } as unknown as AudienceScreen;
  };
  const asked = () => server.screens.length;

  it("is read again once a programme on it has ended", async () => {
    nowMs = 0;
    const { home } = await homeOf();
    await server.screens[0]?.answer(endingAt("2026-03-09T20:30:00Z"));
    await server.rows[0]?.answer(rowOf("a"));
    nowMs = 29 * 60_000;
    home.reread("back");
    // At 29 minutes the programme is still on: coming back reads the row again, but not the
    // screen.
    expect([asked(), server.rows.length]).toEqual([1, 2]);
    nowMs = 30 * 60_000;
    home.reread("back");
    // At 30 minutes the screen is requested first and the row count stays at 2. The third row
    // request follows once the screen has answered.
    expect([asked(), server.rows.length]).toEqual([2, 2]);
    await server.screens[1]?.answer(endingAt("2026-03-09T21:00:00Z"));
    expect(server.rows).toHaveLength(3);
  });

  it("gives way to another version only when the viewer comes back, but its programmes do at once", async () => {
    nowMs = 0;
    const { home, shownVersion } = await homeOf();
    // Collects the end of what is on now for each channel shown, so programmes can be checked
    // apart from the screen's version.
    const onNowUntil = () =>
      home
        .state()
        .current?.screen.sections.flatMap(({ items }) =>
          items.map((item) => item.kind === "channel" && item.onNow?.end),
        );
    await server.screens[0]?.answer(endingAt("2026-03-09T20:30:00Z"));
    nowMs = 31 * 60_000;
    home.reread("ended");
    await server.screens[1]?.answer({ ...endingAt("2026-03-09T21:00:00Z"), contentVersion: 2 });
    // Version 2 waits, but its programme times are already merged into version 1. Received at
    // minute 31 with 60 minutes to run, they are next due at minute 91, which is why asking again
    // at once sends nothing.
    expect([shownVersion(), onNowUntil()]).toEqual([1, ["2026-03-09T21:00:00Z"]]);
    home.reread("ended");
    expect(asked()).toBe(2);

    nowMs = 91 * 60_000;
    // Coming back lets the other version in, where "ended" kept it waiting. The new end lies 90
    // minutes ahead, so the next reading is due at minute 181.
    home.reread("back");
    await server.screens[2]?.answer({ ...endingAt("2026-03-09T21:30:00Z"), contentVersion: 2 });
    expect(shownVersion()).toBe(2);

    nowMs = 181 * 60_000;
    home.reread("ended");
    await server.screens[3]?.answer(screenOf(3));
    // Version 3 has no channel section, so the shown version 2 stays but its channel loses the
    // programme that ended.
    expect([shownVersion(), onNowUntil()]).toEqual([2, [undefined]]);
  });

  it("is read again after a recovery or a failure, and its rows also when that fails", async () => {
    const { home, shownVersion } = await homeOf(layla, shownAt(1));
    home.reread("recovered");
    await server.screens[1]?.answer(screenOf(2));
    // A recovery reads the screen though nothing on it has ended, shows another version at once
    // and reads the rows after it.
    expect([shownVersion(), server.rows.length]).toEqual([2, 2]);
    home.reread("recovered");
    await server.screens[2]?.fail();
    // The rows are read even though the screen request failed, making three row requests.
    expect(server.rows).toHaveLength(3);
    home.reread("back");
    // The earlier failure is reason enough to ask again on coming back. After this success the
    // next return sends no request, so the count stays at 4.
    await server.screens[3]?.answer(screenOf(2));
    expect(home.state().error).toBe(false);
    home.reread("back");
    expect(asked()).toBe(4);
  });
});

describe("a child's rules that a parent changes elsewhere", () => {
  const shown: ShownScreen = { screen: screenOf(1, "kids-9-12"), receivedAt: 0 };

  it("are read again when the service sends another audience's screen, which isn't shown", async () => {
    const { home } = await homeOf(olderNoor, shown);
    await server.screens[0]?.answer(screenOf(1, "kids-5-8"));
    // Compared by identity: the very same object must still be shown, not an equal copy.
    expect(home.state().current).toBe(shown);
    expect(onOtherRules).toHaveBeenCalledOnce();
  });

  it("bring another screen when they block a title", async () => {
    const rules = { ageBand: "9-12", maxMaturityRank: 2, blockedTitleIds: ["kite"] } as const;
    const { home } = await homeOf(olderNoor, shown);
    await server.screens[0]?.answer(screenOf(1, "kids-9-12"));
    home.follow({ ...olderNoor, policy: { ...rules, blockedTitleIds: ["kite"] } });
    // An equal policy in new objects, with a new array of blocked titles. It must count as
    // unchanged, so there are two requests in all: the first one and the one for the newly blocked
    // title.
    home.follow({ ...olderNoor, policy: { ...rules, blockedTitleIds: ["kite"] } });
    expect(server.screens).toHaveLength(2);
  });
});
