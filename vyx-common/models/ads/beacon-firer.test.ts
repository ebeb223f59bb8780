import { expect, it } from "vitest";
import { createFakeTimers } from "../memory-ports";
import { settled } from "./ad-server.fixture";
import { BEACON_TIMEOUT_MS, createBeaconFirer } from "./beacon-firer";

it("ends a report when its response begins, or is too late", async () => {
  const timers = createFakeTimers();
  const signals: AbortSignal[] = [];
  const fetch = (url: string, { signal }: { signal: AbortSignal }) => {
    signals.push(signal);
    const response = { ok: true, text: () => new Promise<string>(() => {}) };
    return url.endsWith("endless") ? Promise.resolve(response) : new Promise<typeof response>(() => {});
  };
  createBeaconFirer({ fetch, timers }).fire(["https://ads/endless", "https://ads/silent"]);
  await settled();
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, false]);
  timers.advance(BEACON_TIMEOUT_MS);
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, true]);
});
