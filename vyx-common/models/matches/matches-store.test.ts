import { expect, it, vi } from "vitest";
import { createFakeTimers } from "../memory-ports";
import type { MatchList } from "../service";
import { createMatchesStore, MATCHES_POLL_MS, type MatchesStoreOptions } from "./matches-store";

const list = (date: string): MatchList => ({ date, days: [date], matches: [] });
const settled = () => new Promise((resolve) => setTimeout(resolve));

interface Call {
  query: Parameters<MatchesStoreOptions["getMatches"]>[0];
  signal: AbortSignal;
  respond(list: MatchList): Promise<void>;
  fail(): Promise<void>;
}

/** The test decides when each request gets its response. */
async function setUp(cached?: MatchList) {
  const calls: Call[] = [];
  const timers = createFakeTimers();
  const writeCached = vi.fn();
  const store = createMatchesStore({
    getMatches: (query, signal) =>
      new Promise((resolve, reject) => {
        const respond = (answer: MatchList) => {
          resolve(answer);
          return settled() as Promise<void>;
        };
        const fail = () => {
          reject(new Error("down"));
          return settled() as Promise<void>;
        };
        calls.push({ query, signal, respond, fail });
      }),
    readCached: async () => cached,
    writeCached,
    timers,
  });
  const close = store.open();
  await settled();
  return { store, calls, timers, writeCached, close, shown: () => store.state().list?.date };
}

it("shows the list of an earlier time until a response replaces it", async () => {
  const { store, calls, shown } = await setUp(list("stored"));
  expect([shown(), store.state().isLoading]).toEqual(["stored", false]);
  await calls[0]?.fail();
  expect(shown()).toBe("stored");
  void store.retry();
  await calls[1]?.respond(list("new"));
  expect(shown()).toBe("new");
});

it("waits for the service where nothing is stored", async () => {
  const { store, calls } = await setUp();
  expect([store.state().list, store.state().isLoading]).toEqual([undefined, true]);
  await calls[0]?.fail();
  expect(store.state()).toMatchObject({ hasFailed: true, isLoading: false });
});

it("drops responses for another view or day, and doesn't store them", async () => {
  const { store, calls, timers, writeCached, shown } = await setUp();
  await calls[0]?.respond(list("today"));
  timers.advance(MATCHES_POLL_MS);
  void store.refresh();
  store.showDay("tomorrow");
  store.showView("results");
  expect(calls.map(({ query }) => query)).toEqual([
    { view: "schedule" },
    { view: "schedule" },
    { view: "schedule" },
    { view: "schedule", date: "tomorrow" },
    { view: "results" },
  ]);
  for (const late of calls.slice(1, 4)) await late.respond(list("late"));
  expect([shown(), store.state().isRefreshing]).toEqual(["today", false]);
  await calls[4]?.respond(list("results"));
  expect([shown(), writeCached.mock.calls.length]).toEqual(["results", 2]);
});

it("keeps a newer list when the first response is slower", async () => {
  const { calls, timers, writeCached, shown } = await setUp();
  timers.advance(MATCHES_POLL_MS);
  await calls[1]?.respond(list("newer"));
  await calls[0]?.respond(list("older"));
  expect([shown(), writeCached.mock.calls.length]).toEqual(["newer", 1]);
});

it("reads the list again every half minute until the screen is gone", async () => {
  const { store, calls, timers, writeCached, close } = await setUp();
  await calls[0]?.fail();
  timers.advance(MATCHES_POLL_MS);
  await calls[1]?.respond(list("today"));
  expect(store.state()).toMatchObject({ list: list("today"), hasFailed: false });
  timers.advance(MATCHES_POLL_MS);
  close();
  await calls[2]?.respond(list("late"));
  timers.advance(10 * MATCHES_POLL_MS);
  expect([calls.length, calls[2]?.signal.aborted, writeCached.mock.calls.length]).toEqual([3, true, 1]);
});
