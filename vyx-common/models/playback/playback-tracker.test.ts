import { expect, it } from "vitest";
import type { AdReport } from "../ads";
import { IDLE_SNAPSHOT, type PlaybackSnapshot } from "./playback-snapshot";
import { createPlaybackTracker } from "./playback-tracker";

const info = { kind: "title", name: "Film", titleId: "t1" } as const;

/** Tracks a title of 1000 s; each step is a change and the second in which it comes. */
function track(...steps: [Partial<PlaybackSnapshot>, number][]) {
  const tracker = createPlaybackTracker({ playerEngine: "native" });
  let snapshot: PlaybackSnapshot = { ...IDLE_SNAPSHOT, durationSec: 1000 };
  return steps.flatMap(([change, sec]) => {
    const previous = snapshot;
    snapshot = { ...snapshot, ...change };
    return tracker.next(previous, snapshot, sec * 1000);
  });
}

const names = (...steps: Parameters<typeof track>) => track(...steps).map(({ event }) => event);
const loading = { status: "loading", info, positionSec: 0 } as const;
const playing = (positionSec: number) => ({ status: "playing", positionSec }) as const;

it("tells a whole playback with what it was of", () => {
  const events = track(
    [loading, 0],
    [playing(0), 1.5],
    [playing(255.4), 257],
    [{ status: "ended", positionSec: 1000 }, 999],
  );
  const common = {
    content_id: "t1",
    content_kind: "title",
    live: false,
    duration_sec: 1000,
    player_engine: "native",
  };
  expect(events).toEqual([
    { event: "player_start", properties: { ...common, position_sec: 0, startup_ms: 1500 } },
    { event: "player_progress", properties: { ...common, position_sec: 255, percent: 25 } },
    { event: "player_complete", properties: { ...common, position_sec: 1000 } },
  ]);
});

it("sends each milestone once for a load", () => {
  const watch: Parameters<typeof track> = [
    [loading, 0],
    [playing(0), 0],
    [playing(600), 600],
    [playing(610), 610],
  ];
  expect(names(...watch)).toEqual(["player_start", "player_progress", "player_progress"]);
  expect(names(...watch, ...watch)).toHaveLength(6);
});

it("knows a seek from a pause, a wait and a break", () => {
  const seek = track([loading, 0], [playing(100), 0], [playing(400), 0.5])[1];
  expect(seek).toMatchObject({ event: "player_seek", properties: { from_sec: 100 } });
  const ad = { kind: "slate", breakId: "b", remainingSec: 1 } as const;
  expect(names([loading, 0], [playing(100), 0], [playing(101.5), 3])).toEqual(["player_start"]);
  expect(names([loading, 0], [playing(100), 0], [{ status: "paused" }, 1], [playing(100), 60])).toEqual([
    "player_start",
    "player_pause",
  ]);
  expect(names([loading, 0], [playing(100), 0], [{ ad }, 1], [{ ad: null, positionSec: 101 }, 40])).toEqual([
    "player_start",
  ]);
  expect(names([loading, 0], [playing(100), 0], [{ status: "buffering" }, 1])).toContain("player_rebuffer");
});

it("tells an error and each ad report once, and nothing of an unknown title", () => {
  const report: AdReport = { name: "ad_start", mode: "csai", position: "pre", adIndex: 1, podSize: 2 };
  const error = { kind: "engine", code: "PLAYBACK", canRetry: true } as const;
  const events = track(
    [{ adEvents: [report] }, 0],
    [loading, 0],
    [{ adEvents: [report, { ...report }] }, 1],
    [{ status: "error", error }, 2],
    [{ status: "error", error: { ...error } }, 3],
  );
  expect(events.map(({ event }) => event)).toEqual(["ad_start", "player_error"]);
  expect(events[0]?.properties).toMatchObject({
    ad_mode: "csai",
    break_position: "pre",
    ad_index: 1,
    pod_size: 2,
  });
  expect(events[1]?.properties).toMatchObject({ error_code: "PLAYBACK" });
});
