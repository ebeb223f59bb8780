import { expect, it } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { controlsReady, enginePlaying, initialControls, type RemoteAction, timerHost } from "vyx-common/tv";
import { barMove, createSeekBar, SEEK_BAR_IDLE_MS } from "./seek-bar";

const controlsAt = (position: number, duration = 7200) =>
  enginePlaying(controlsReady(initialControls(), position, duration), true);

function setUp(controls = controlsAt(100)) {
  const timers = createFakeTimers(10_000);
  const bar = createSeekBar(timerHost(timers), () => {});
  function press(action: RemoteAction, ...waitsMs: number[]) {
    return waitsMs.map((ms) => {
      timers.advance(ms);
      bar.key(action, controls);
      return bar.state().preview;
    });
  }
  return { timers, bar, press, controls };
}

it("takes wider steps the longer a run lasts", () => {
  const { press } = setUp();
  expect(press("focusRight", 0, 500, 500, 500)).toEqual([110, 120, 130, 160]);
  expect(press("focusRight", 700)).toEqual([170]);
  expect(press("focusLeft", 100, 100)).toEqual([160, 150]);
  const long = setUp().press("seekForward", ...Array(17).fill(50));
  expect([long[8], long[16]].map((sec, at) => Number(sec) - Number(long[at * 8 + 7]))).toEqual([60, 120]);
});

it("stays within the title, and waits while the player is busy", () => {
  expect(setUp(controlsAt(5)).press("focusLeft", 0, 100)).toEqual([0, 0]);
  expect(setUp(controlsAt(95, 100)).press("focusRight", 0)).toEqual([99]);
  const busy = setUp(enginePlaying(controlsAt(5), false));
  expect([busy.bar.key("focusRight", busy.controls), busy.bar.state().preview]).toEqual([true, null]);
});

it("goes to a place only when it is pressed", () => {
  const { bar, press, controls, timers } = setUp();
  expect(bar.select(controls)).toBeNull();
  press("focusRight", 0);
  expect(bar.select(controls)).toMatchObject({ effect: { kind: "seek", to: 110 }, state: { position: 110 } });
  press("focusRight", 0);
  expect([bar.key("back", controls), bar.state().preview, bar.key("back", controls)]).toEqual([
    true,
    null,
    false,
  ]);
  press("focusRight", 0);
  timers.advance(SEEK_BAR_IDLE_MS - 1);
  expect(bar.key("playPause", controls)).toBe(false);
  timers.advance(SEEK_BAR_IDLE_MS - 1);
  expect(bar.state().preview).toBe(110);
  timers.advance(1);
  expect(bar.state().preview).toBeNull();
  press("focusRight", 0);
  expect([bar.key("focusDown", controls), bar.state().preview]).toEqual([false, null]);
});

it("lies over the transport buttons", () => {
  expect([
    barMove("scrubber", "focusDown"),
    barMove("playPause", "focusUp"),
    barMove("scrubber", "focusUp"),
  ]).toEqual(["playPause", "scrubber", null]);
});
