import { expect, it } from "vitest";
import {
  type ControlsState,
  controlsReady,
  controlsShowPause,
  enginePlaying,
  engineTime,
  initialControls,
  seekFailed,
} from "./player-controls";
import { type ControlStep, interruptedStep, remoteStep, selectStep, transportIds } from "./player-steps";

const DURATION = 100;

function at(position: number, { playing = true, duration = DURATION } = {}): ControlsState {
  const ready = enginePlaying(controlsReady(initialControls(), position, duration), true);
  return playing ? ready : enginePlaying(remoteStep(ready, "playPause", 0).state, false);
}

const outcome = ({ effect, consumed }: ControlStep) => [effect?.kind ?? null, consumed];

it("adds up quick seeks while paused, and starts again from what shows after a rest", () => {
  let controls = at(20, { playing: false });
  const targets = [0, 1000, 2000].map((ms) => {
    const { state, effect } = remoteStep(controls, "seekForward", ms);
    controls = state;
    return effect;
  });
  expect(targets.map((effect) => effect?.kind === "seek" && effect.to)).toEqual([30, 40, 50]);
  controls = engineTime(controls, 50.9, DURATION);
  expect(remoteStep(controls, "seekForward", 4000).effect).toEqual({ kind: "seek", to: 61 });
});

it("takes no second seek before playback has gone on from the first", () => {
  const sought = remoteStep(at(20), "seekForward", 0).state;
  expect(outcome(remoteStep(sought, "seekForward", 100))).toEqual([null, true]);
  expect(outcome(remoteStep(sought, "playPause", 100))).toEqual([null, true]);
  const arrived = engineTime(sought, 30.1, DURATION);
  expect(controlsShowPause(arrived)).toBe(false);
  const goesOn = engineTime(arrived, 30.6, DURATION);
  expect(controlsShowPause(goesOn)).toBe(true);
  expect(outcome(remoteStep(goesOn, "seekForward", 2000))).toEqual(["seek", true]);
});

it("seeks within the title, as far as its length is known", () => {
  const ends: [position: number, duration: number, key: "seekForward" | "seekBackward", to?: number][] = [
    [0, DURATION, "seekBackward"],
    [99, DURATION, "seekForward"],
    [95, DURATION, "seekForward", 99],
    [4, DURATION, "seekBackward", 0],
    [95, Number.NaN, "seekForward", 105],
  ];
  for (const [position, duration, key, to] of ends) {
    const { effect, consumed } = remoteStep(at(position, { duration }), key, 0);
    expect([effect, consumed]).toEqual([to === undefined ? null : { kind: "seek", to }, true]);
  }
});

it("returns to where a chain of seeks began when it fails", () => {
  const first = remoteStep(engineTime(at(20, { playing: false }), 20, DURATION), "seekForward", 0).state;
  const failed = seekFailed(remoteStep(first, "seekForward", 500).state);
  expect([failed.position, failed.seek, failed.busy.seek]).toEqual([20, undefined, undefined]);
});

it("has the same answers for keys and buttons in every phase", () => {
  const loading = initialControls();
  const ready = at(20);
  const busy = enginePlaying(ready, false);
  const stopped = remoteStep(ready, "back", 0).state;
  const keys = (state: ControlsState) =>
    (["back", "playPause", "seekForward", "focusUp", "select"] as const).map((key) =>
      outcome(remoteStep(state, key, 0)),
    );
  const buttons = (state: ControlsState) =>
    (["startOver", "nextEpisode", "playPause", "seekBack"] as const).map(
      (id) => outcome(selectStep(state, id, 0))[0],
    );
  const taken = [null, true];
  const passed = [null, false];
  expect(keys(loading)).toEqual([["stop", true], taken, taken, passed, passed]);
  expect(keys(ready)).toEqual([["stop", true], ["pause", true], ["seek", true], passed, passed]);
  expect(keys(busy)).toEqual([["stop", true], taken, taken, passed, passed]);
  expect(keys(stopped)).toEqual([taken, taken, taken, passed, passed]);
  expect(buttons(loading)).toEqual([null, null, null, null]);
  expect(buttons(ready)).toEqual(["seek", "next", "pause", "seek"]);
  expect(buttons(busy)).toEqual([null, "next", null, null]);
  expect(selectStep(at(0.3), "startOver", 0).effect).toBeNull();
  expect(controlsReady(stopped, 5)).toBe(stopped);
  expect(transportIds(false)).not.toContain("nextEpisode");
});

it("pauses what was interrupted, and only what was to play", () => {
  expect(outcome(interruptedStep(at(20)))).toEqual(["pause", true]);
  expect(outcome(interruptedStep(at(20, { playing: false })))).toEqual([null, false]);
  expect(interruptedStep(at(20)).state).toMatchObject({ playing: false, busy: { want: false } });
});
