import { afterEach, describe, expect, it, vi } from "vitest";
import { PATIENCE_MS } from "../content";
import { ApiError } from "../service";
import type { LocalSearch } from "./device/local-search";
import { loadMore } from "./load-more";
import { runSearch, type SearchApi, searchParams } from "./run-search";
import { filtersOn, NO_FILTERS } from "./search-filters";
import { queryMode } from "./search-query";
import type { SearchCard, SearchGroupKind, SearchResults, SearchSuggestions } from "./search-records";

const FILMS = { type: "film", lang: "any" } as const;

/** Groups are given as kind and ids: "film a b". */
function page(groups: string[], more: Partial<SearchResults> = {}): SearchResults {
  const read = groups.map((group) => {
    const [kind, ...ids] = group.split(" ");
    return { kind: kind as SearchGroupKind, total: 9, items: ids.map((id) => ({ id }) as SearchCard) };
  });
  return {
    query: "abc",
    total: 9 * groups.length,
    groups: read,
    facets: { type: [], genre: [], year: [], originalLanguage: [] },
    ...more,
  };
}

const shown = ({ groups }: SearchResults) =>
  groups.map(({ kind, total, items }) => `${kind} ${items.map(({ id }) => id).join(" ")} of ${total}`);

const suggestions: SearchSuggestions = { query: "ab", items: [] };
const ofDevice = page(["film d1"]);

const device = (more: Partial<LocalSearch> = {}): LocalSearch => ({
  offline: () => false,
  results: () => ofDevice,
  suggest: () => suggestions,
  trending: () => undefined,
  dispose: () => {},
  ...more,
});

const service = (answer: SearchResults | Error) => {
  const respond = async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  };
  return { search: vi.fn(respond), searchSuggest: vi.fn(async () => suggestions) } satisfies SearchApi;
};

const cancel = new DOMException("cancelled", "AbortError");

afterEach(() => void vi.useRealTimers());

describe("a query", () => {
  it.each([
    ["   ", "start"],
    ["ab", "suggest"],
    [" a  ", "suggest"],
    ["لي", "suggest"],
    ["😀😀", "suggest"],
    ["a b", "results"],
  ])("«%s» runs as %s", (text, mode) => expect(queryMode(text)).toBe(mode));

  it("goes to the service without needless white space and filters", () => {
    expect(searchParams("  star \n wars ", FILMS)).toEqual({ q: "star wars", type: "film" });
    expect(searchParams("abc", { type: "all", lang: "ar" }, "c1")).toEqual({
      q: "abc",
      lang: "ar",
      cursor: "c1",
    });
    expect([NO_FILTERS, FILMS, { type: "film", lang: "ar" } as const].map(filtersOn)).toEqual([0, 1, 2]);
  });
});

describe("a search", () => {
  const served = page(["film s1"]);
  it.each([
    { name: "the service's answer", answer: served, local: device(), from: served },
    {
      name: "the device's while the service is away",
      answer: served,
      local: device({ offline: () => true }),
      from: ofDevice,
      asked: 0,
    },
    {
      name: "the service's without a held release",
      answer: served,
      local: device({ offline: () => true, results: () => undefined }),
      from: served,
    },
    {
      name: "the device's after any failure",
      answer: new ApiError(400, "BAD_QUERY"),
      local: device(),
      from: ofDevice,
    },
    {
      name: "no answer when both fail",
      answer: new ApiError(503, "DOWN"),
      local: undefined,
      from: undefined,
    },
  ])("gives $name", async ({ answer, local, from, asked = 1 }) => {
    const api = service(answer);
    const state = await runSearch(api, "abc", NO_FILTERS, undefined, local);
    expect(state).toEqual(from ? { status: "ready", mode: "results", results: from } : { status: "error" });
    expect(api.search).toHaveBeenCalledTimes(asked);
  });

  it("is answered by the device once the service is known to be away", async () => {
    const silent: SearchApi = { ...service(served), search: () => new Promise(() => {}) };
    let report = () => {};
    const onOffline = (listener: () => void) => {
      report = listener;
      return () => {};
    };
    const searching = runSearch(silent, "abc", NO_FILTERS, undefined, device({ onOffline }));
    report();
    expect(await searching).toMatchObject({ results: ofDevice });
  });

  it.each([
    { found: "something", own: ofDevice, from: ofDevice, afterMs: PATIENCE_MS },
    { found: "nothing", own: page([]), from: served, afterMs: 3 * PATIENCE_MS },
  ])("ends a long wait for the service where the device finds $found", async ({ own, from, afterMs }) => {
    vi.useFakeTimers();
    const search = () =>
      new Promise<SearchResults>((resolve) => setTimeout(() => resolve(served), 3 * PATIENCE_MS));
    const ended = vi.fn();
    const local = device({ results: () => own });
    void runSearch({ ...service(served), search }, "abc", NO_FILTERS, undefined, local).then(ended);
    await vi.advanceTimersByTimeAsync(afterMs - 1);
    expect(ended).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(ended).toHaveBeenCalledWith({ status: "ready", mode: "results", results: from });
  });

  it("that was cancelled is never answered", async () => {
    const aborted = AbortSignal.abort();
    await expect(runSearch(service(cancel), "abc", NO_FILTERS, undefined, device())).rejects.toBe(cancel);
    const failure = new ApiError(503, "DOWN");
    await expect(runSearch(service(failure), "abc", NO_FILTERS, aborted, device())).rejects.toBe(failure);
  });
});

describe("the next page", () => {
  const first = page(["film a b", "series c"], { nextCursor: "c1" });
  const more = (results: SearchResults, answer: SearchResults | Error, local?: LocalSearch) =>
    loadMore(service(answer), "abc", NO_FILTERS, results, undefined, local);

  it("joins its groups to those on show", async () => {
    const next = await more(first, page(["film b d", "live e"]));
    expect(shown(next)).toEqual(["film a b d of 9", "series c of 9", "live e of 9"]);
    expect(next.nextCursor).toBeUndefined();
  });

  it("comes from the device when the service fails, with all that is left", async () => {
    const results = vi.fn(() => page(["film d a", "series c"]));
    const next = await more(first, new ApiError(503, "DOWN"), device({ results }));
    expect(shown(next)).toEqual(["film a b d of 3", "series c of 1"]);
    expect([next.total, next.nextCursor]).toEqual([4, undefined]);
    await expect(more(first, new ApiError(503, "DOWN"))).rejects.toMatchObject({ status: 503 });
  });

  it.each([
    ["all", page(["film d", "live e"]), "live e of 1"],
    ["fewer than the service", page(["film d"]), "live f of 9"],
  ])("comes from the device for a late service where the device has %s", async (_, own, last) => {
    vi.useFakeTimers();
    const search = () =>
      new Promise<SearchResults>((resolve) => setTimeout(() => resolve(page(["live f"])), 2 * PATIENCE_MS));
    const next = loadMore(
      { search },
      "abc",
      NO_FILTERS,
      { ...first, total: 5 },
      undefined,
      device({ results: () => own }),
    );
    await vi.advanceTimersByTimeAsync(2 * PATIENCE_MS);
    expect(shown(await next).at(-1)).toBe(last);
  });

  it("stays on the device where it began there", async () => {
    const results = vi.fn(() => page(["film z"]));
    const next = await more(page(["film a"], { nextCursor: "device:20" }), cancel, device({ results }));
    expect(shown(next)).toEqual(["film a z of 9"]);
    expect(results).toHaveBeenCalledWith("abc", NO_FILTERS, "device:20");
  });
});
