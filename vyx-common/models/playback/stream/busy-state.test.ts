import { describe, expect, it } from "vitest";
import {
  BUSY_IDLE,
  type BusyEvent,
  type BusyState,
  busyStep,
  clampSeek,
  heldAt,
  isBusy,
  isPaused,
  pendingTarget,
  seekOrigin,
  showsPause,
} from "./busy-state";

const time = (position: number): BusyEvent => ({ type: "time", position });
const seek = (to: number): BusyEvent => ({ type: "seek", to });
const playing: BusyEvent = { type: "playing", playing: true };
const stopped: BusyEvent = { type: "playing", playing: false };
const want = (play: boolean): BusyEvent => ({ type: "want", play });

const after = (...events: BusyEvent[]) => events.reduce<BusyState>(busyStep, BUSY_IDLE);
const WATCHING = [want(true), playing, time(100)];

describe("a seek while playing", () => {
  it.each<[string, BusyEvent[], boolean]>([
    ["waits from the request on", [seek(40)], true],
    ["isn't over where it came from", [seek(40), time(99.5)], true],
    ["waits on after its arrival", [seek(40), time(40.5)], true],
    ["is over once playback goes on", [seek(40), time(40.5), time(41)], false],
    ["isn't over after a tenth of a second", [seek(40), time(40.5), time(40.6)], true],
    ["is over when it is noticed late", [seek(40), time(60)], false],
    ["is over with the engine's word after its arrival", [seek(40), time(40.5), playing], false],
    ["waits while the engine does", [stopped, seek(40), time(60), time(61)], true],
    ["needn't be waited for in an ad", [seek(40), { type: "settle" }], false],
    ["is over at once when live", [{ type: "seek", to: -30, live: true }, playing], false],
  ])("%s", (_, events, busy) => expect(isBusy(after(...WATCHING, ...events))).toBe(busy));
});

it("ends a seek made in a pause with its arrival", () => {
  const state = after(...WATCHING, want(false), stopped, seek(40));
  expect([isBusy(state), heldAt(state)]).toEqual([false, 40]);
  expect(heldAt(busyStep(state, time(40.2)))).toBeUndefined();
});

it("remembers where a chain of seeks began", () => {
  const chained = after(...WATCHING, seek(110), seek(120));
  expect([pendingTarget(chained), seekOrigin(chained), chained.seek?.behind]).toEqual([120, 100, [100, 110]]);
  const elsewhere = busyStep(chained, { type: "retarget", to: 115 });
  expect([pendingTarget(elsewhere), seekOrigin(elsewhere)]).toEqual([115, 100]);
  const landed = busyStep(elsewhere, time(115));
  expect([heldAt(landed), pendingTarget(landed)]).toEqual([115, undefined]);
});

it("counts as paused before the engine has stopped: the viewer may leave at once", () => {
  expect(isPaused(after(...WATCHING, want(false)))).toBe(true);
});

it("takes an interruption for a pause", () => {
  const state = after(...WATCHING, { type: "interrupted" });
  expect([state.want, isBusy(state), showsPause(state)]).toEqual([false, false, false]);
});

it("seeks to whole seconds within the title", () => {
  expect([clampSeek(-5, 100), clampSeek(500, 100), clampSeek(500.4, Number.NaN)]).toEqual([0, 99, 500]);
});
