import { expect, it } from "vitest";
import { createFakePlayerEngine, createFakeTimers } from "../../memory-ports";
import type { EngineSource, PlayerEngine } from "../player-engine";
import { createScreenGuard } from "./screen-guard";
import { STALL_RETRY_MS } from "./stall-watch";

const source: EngineSource = { streamUrl: "film.m3u8" };
const settled = () => new Promise((resolve) => setTimeout(resolve));

async function setUp() {
  const timers = createFakeTimers();
  const { engine, state } = createFakePlayerEngine();
  const heard: string[] = [];
  const loads: EngineSource[] = [];
  const view = {
    position: 100,
    target: undefined as number | undefined,
    engine: engine as PlayerEngine | null,
  };
  const load = engine.load;
  engine.load = (loaded) => {
    loads.push(loaded);
    return load(loaded);
  };
  const guard = createScreenGuard({
    timers,
    engine: () => view.engine,
    source,
    breaks: [],
    streamPos: () => view.position,
    pendingTarget: () => view.target,
    wantPlay: () => true,
    onStalled: () => heard.push("stalled"),
    onReplay: () => heard.push("replay"),
  });
  state.duration = 5000;
  guard.started(100);
  guard.time(100, 5000);
  guard.busy(true);
  const wait = async (ms: number) => {
    timers.advance(ms);
    await settled();
  };
  return { timers, guard, state, heard, loads, view, wait };
}

it("loads a stream again that stands still, at the same place, then gives up", async () => {
  const { state, heard, loads, wait, guard } = await setUp();
  await wait(STALL_RETRY_MS - 1);
  expect(loads).toEqual([]);
  await wait(1);
  expect(loads).toEqual([{ ...source, startSec: 100 }]);
  expect([state.position, state.playing]).toEqual([100, true]);
  guard.time(100.1, 5000);
  await wait(STALL_RETRY_MS);
  expect([heard, loads.length]).toEqual([["stalled"], 1]);
});

it("waits afresh after progress, and not at all once the stream plays", async () => {
  const { heard, loads, wait, guard } = await setUp();
  await wait(STALL_RETRY_MS);
  guard.time(100.3, 5000);
  await wait(STALL_RETRY_MS);
  expect([loads.length, heard]).toEqual([2, []]);
  guard.busy(false);
  await wait(5 * STALL_RETRY_MS);
  expect([loads.length, heard]).toEqual([2, []]);
});

it("goes where a seek was on its way to", async () => {
  const { state, loads, view, wait } = await setUp();
  view.target = 700;
  await wait(STALL_RETRY_MS);
  expect([loads[0]?.startSec, state.position]).toEqual([700, 700]);
});

it("leaves an engine alone that was closed or replaced while it loaded", async () => {
  for (const leave of ["close", "replace"]) {
    const { timers, state, view, guard, heard } = await setUp();
    timers.advance(STALL_RETRY_MS);
    if (leave === "close") guard.close();
    else view.engine = null;
    await settled();
    expect(state.position).toBe(0);
    guard.close();
    timers.advance(5 * STALL_RETRY_MS);
    expect(heard).toEqual([]);
  }
});

it("starts over when a stored place turns out to be the end", async () => {
  const { guard, state } = await setUp();
  state.position = 200;
  guard.started(200);
  expect(guard.time(200, 150)).toBe(0);
  expect([state.position, guard.saved(400)]).toEqual([0, 150]);
});

it("goes back to the start after an end that came too early", async () => {
  const { guard, state, heard } = await setUp();
  state.position = 100;
  expect(guard.ended({ seeking: false, contentSec: 100.5 })).toBe("replay");
  expect([state.position, state.playing, heard]).toEqual([0, false, ["replay"]]);
  expect(guard.ended({ seeking: false, contentSec: 4999 })).toBe("ended");
});
