import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SegmentReport } from "./segment-worker";

const ADDRESS = "https://media.example/film/3.m4s";
const FIRST_BYTE_MS = 10_000;
const WHOLE_MS = 60_000;

/** Delivers at once, so that only the loader's own timers run. */
class Port {
  other?: Port;
  onmessage: ((event: { data: unknown }) => void) | null = null;
  postMessage = (data: unknown) => this.other?.onmessage?.({ data });
  close() {}
}

class Channel {
  port1 = new Port();
  port2 = Object.assign(new Port(), { other: this.port1 });
  constructor() {
    this.port1.other = this.port2;
  }
}

let workers: FakeWorker[];

class FakeWorker {
  onerror?: () => void;
  postMessage = vi.fn<(request: unknown, ports: [Port]) => void>();
  constructor() {
    workers.push(this);
  }
}

beforeEach(() => {
  workers = [];
  vi.resetModules();
  vi.useFakeTimers();
  vi.advanceTimersByTime(1);
  vi.stubGlobal("MessageChannel", Channel);
  vi.stubGlobal("Worker", FakeWorker);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function load(range = {}) {
  const { SegmentLoader } = await import("./segment-loader");
  const loader = new SegmentLoader();
  const told = { onSuccess: vi.fn(), onError: vi.fn(), onTimeout: vi.fn(), onAbort: vi.fn() };
  const loadPolicy = { maxTimeToFirstByteMs: FIRST_BYTE_MS, maxLoadTimeMs: WHOLE_MS };
  loader.load({ url: ADDRESS, ...range } as never, { loadPolicy } as never, told);
  const [request, [port]] = workers.at(-1)?.postMessage.mock.lastCall ?? expect.fail("Nothing was asked.");
  const calledOff = vi.fn();
  port.onmessage = calledOff;
  const endings = () => Object.entries(told).flatMap(([name, { mock }]) => mock.calls.map(() => name));
  return {
    loader,
    told,
    request,
    calledOff,
    endings,
    report: (what: SegmentReport) => port.postMessage(what),
  };
}

const loaded = (): SegmentReport => ({
  kind: "loaded",
  url: ADDRESS,
  status: 206,
  data: new ArrayBuffer(500),
});

test("a segment's progress is known while it comes, and its bytes are handed on", async () => {
  const { loader, told, request, report, endings } = await load({ rangeStart: 100, rangeEnd: 600 });
  expect(request).toEqual({ url: ADDRESS, headers: { Range: "bytes=100-599" } });
  vi.advanceTimersByTime(40);
  report({ kind: "progress", loaded: 200, total: 500 });
  expect(loader.stats).toMatchObject({ loaded: 200, total: 500 });
  vi.advanceTimersByTime(60);
  report(loaded());

  const { start, first, end } = loader.stats.loading;
  expect([first - start, end - start, loader.stats.loaded]).toEqual([40, 100, 500]);
  expect(told.onSuccess.mock.lastCall?.[0].data.byteLength).toBe(500);
  loader.destroy();
  vi.runAllTimers();
  expect(endings()).toEqual(["onSuccess"]);
});

test("a refusal keeps its status, by which the library decides whether to ask again", async () => {
  const { told, report, endings } = await load();
  report({ kind: "failed", status: 404, text: "Not Found" });
  vi.runAllTimers();
  expect(endings()).toEqual(["onError"]);
  expect(told.onError.mock.lastCall?.[0]).toEqual({ code: 404, text: "Not Found" });
});

test.each([
  ["no answer", false, FIRST_BYTE_MS],
  ["an answer that never ends", true, WHOLE_MS],
])("%s is given up in time", async (_, answers, afterMs) => {
  const { report, calledOff, endings } = await load();
  vi.advanceTimersByTime(500);
  if (answers) report({ kind: "progress", loaded: 1, total: 500 });
  vi.advanceTimersByTime(afterMs - 501);
  expect(endings()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(endings()).toEqual(["onTimeout"]);
  expect(calledOff).toHaveBeenCalledOnce();
});

test("a segment that a seek has made needless is called off, and not heard of again", async () => {
  const { loader, report, calledOff, endings } = await load();
  loader.abort();
  report(loaded());
  vi.runAllTimers();
  expect(calledOff).toHaveBeenCalledOnce();
  expect(loader.stats.aborted).toBe(true);
  expect(endings()).toEqual(["onAbort"]);
});

test("one worker serves all segments, and fails those that wait for it when it doesn't start", async () => {
  const done = await load();
  done.report(loaded());
  const waiting = await load();
  expect(workers).toHaveLength(1);
  workers[0]?.onerror?.();
  expect([done.endings(), waiting.endings()]).toEqual([["onSuccess"], ["onError"]]);
  await load();
  expect(workers).toHaveLength(2);
});
