/*
 * Runs the TV player controller against a fake engine and hand-driven timers, without a screen or
 * a real stream. Each test calls setUp, which builds and opens a controller, then feeds engine
 * times through play and sends remote keys. The results are read from three sides: the playback
 * state, the fake engine's own state, and the list of callbacks heard. Time passes for the
 * controller only through timers.advance, while play moves the engine's clock, so a test that
 * needs both must move both.
 */
import { expect, it, vi } from "vitest";
import { createPrerollCap } from "vyx-common/models/ads";
import {
  createFakePlayerEngine,
  createFakeTimers,
  type FakePlayerEngine,
} from "vyx-common/models/memory-ports";
import type { PlaybackDescriptor, ServerAdBreak } from "vyx-common/models/playback";
import type { StartPlace } from "../start/create-title-places";
import { createTvPlayerController } from "./tv-player-controller";

// Vitest hoists this above the imports, so the controller's modules load with analytics that drop
// what they capture.
vi.mock("../../adapters", () => ({ analytics: () => ({ capture() {} }) }));

/**
 * Uses the real setTimeout, which the fake timers don't drive, so that pending promise callbacks
 * run before the test goes on.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const DURATION = 3600;

interface SetUp {
  descriptor?: Partial<PlaybackDescriptor>;
  start?: StartPlace;
  skip?: boolean;
  /**
   * Runs before the controller gets the engine, so a replaced load or play is already in place for
   * the first call.
   */
  prepare?(fake: FakePlayerEngine): void;
}

/**
 * The default start follows the descriptor: resumeSec 1200 gives { sec: 1200, stored: true }, and
 * no descriptor gives 0. Passing start as undefined has the same effect.
 */
async function setUp({
  descriptor = {},
  start = { sec: descriptor.resumeSec ?? 0, stored: true },
  skip = false,
  prepare,
}: SetUp = {}) {
  const timers = createFakeTimers(1000);
  // Callbacks in the order in which they came, so tests can check both their number and their
  // sequence.
  const heard: unknown[] = [];
  // Stands in until the controller asks for its engine, which replaces it. The fake that setUp
  // returns is therefore the one in use after opening.
  let fake = createFakePlayerEngine();
  let reached: number | undefined;
  const player = createTvPlayerController({
    titleId: "t1",
    descriptor: {
      sessionId: "s1",
      titleId: "t1",
      title: "Film",
      resumeSec: 0,
      durationSec: DURATION,
      streamUrl: "film.m3u8",
      heartbeatSec: 5,
      ads: { mode: "none", breaks: [], personalised: false },
      ...descriptor,
    },
    start,
    choice: {
      kind: "standard",
      engine(callbacks) {
        fake = createFakePlayerEngine(callbacks);
        fake.state.duration = DURATION;
        prepare?.(fake);
        return fake.engine;
      },
    },
    timers,
    adRules: { ads: true, skip, csai: () => undefined },
    prerollCap: createPrerollCap(timers),
    loadTracks: async () => undefined,
    saveTracks: (part) => void heard.push(part),
    beatNow: () => void heard.push("beat"),
    onFirstPicture: () => void heard.push("picture"),
    // Kept for the failure entries below: "broken 50" means that 50 was the last position
    // reported, "broken undefined" that there was none.
    onPosition(sec) {
      reached = sec;
    },
    onBroken: () => void heard.push(`broken ${reached}`),
    onFailure: () => void heard.push(`failed ${reached}`),
  });
  player.open();
  await settle();
  const { playback } = player;
  const play = (...seconds: number[]) => {
    for (const sec of seconds) fake.emitEngineTime(sec);
  };
  return { player, playback, timers, heard, fake, play };
}

it("tells where the viewer is only once playback has reached its start", async () => {
  const { playback, fake, play } = await setUp({ descriptor: { resumeSec: 1200 } });
  expect(fake.state).toMatchObject({ position: 1200, playing: true });
  // Reaching the start has some slack: 0 is still unknown, but 1199.5 already counts for a start
  // at 1200.
  const positions = [0, 1199.5, 1201].map((sec) => {
    play(sec);
    return playback.position();
  });
  expect(positions).toEqual([undefined, 1199.5, 1201]);
});

// A stored place 5 s before the end, 3595 of 3600, starts over at 0. The same place is kept when
// it isn't a stored one.
it.each([
  [undefined, 1200],
  [{ sec: 0, stored: true }, 0],
  [{ sec: DURATION - 5, stored: true }, 0],
  [{ sec: DURATION - 5, stored: false }, DURATION - 5],
])("starts from %o at %i s", async (start, sec) => {
  const { fake, play } = await setUp({ start, descriptor: { resumeSec: 1200 } });
  // The extra 0.2 s shows that the driver leaves the engine alone once it is there: a further seek
  // would replace this position.
  play(sec + 0.2);
  expect(fake.state.position).toBe(sec + 0.2);
});

it("stays paused when its viewer leaves it so", async () => {
  const { player, playback, play } = await setUp();
  play(5);
  const isPaused = [];
  // The first back takes away the overlay that the pause brought up, the second leaves. Neither
  // may start playback again.
  for (const key of ["playPause", "back", "back"] as const) {
    player.key(key);
    isPaused.push(playback.isPaused());
  }
  expect([playback.state().exit, isPaused]).toEqual([{ kind: "leave" }, [true, true, true]]);
});

it.each([
  { what: "to a later place of another device", watches: 15, sec: 1500 },
  { what: "nowhere once the viewer has used the remote", watches: 15, keys: ["focusUp"] as const, sec: 315 },
  { what: "nowhere once the viewer has watched for long", watches: 31, sec: 331 },
])("moves $what", async ({ watches, keys = [], sec }) => {
  let newest: StartPlace = { sec: 300, stored: true };
  // Reads the variable anew at each call, so the assignment further down acts as news from another
  // device.
  newest.newest = () => newest;
  const { player, playback, fake, play } = await setUp({ start: newest });
  play(300, 300 + watches);
  for (const key of keys) player.key(key);
  // While a later place could still take over, the position stays undefined. It is known once a
  // key was pressed or 31 s were watched.
  const isNewest = playback.position() !== undefined;
  newest = { sec: 1500, stored: true };
  play(300 + watches);
  expect([isNewest, fake.state.position]).toEqual([sec !== 1500, sec]);
});

it("answers the remote control", async () => {
  const { player, playback, timers, fake, heard, play } = await setUp();
  play(0.5);
  timers.advance(5000);
  expect(player.isOverlayVisible()).toBe(false);
  player.key("playPause");
  expect([player.isOverlayVisible(), fake.state.playing, heard.at(-1)]).toEqual([true, false, "beat"]);
  // A paused player holds its overlay, so even a minute doesn't hide it as 5 s did during
  // playback.
  timers.advance(60_000);
  expect(player.isOverlayVisible()).toBe(true);

  // The seek bar gets keys only after the scrubber has reported focus. Then back undoes one layer
  // at a time: preview, overlay, player.
  player.focused("scrubber");
  player.key("focusRight");
  const left = [0, 1, 2].map(() => {
    player.key("back");
    return [player.seekBar().preview, player.isOverlayVisible(), playback.state().exit];
  });
  expect(left).toEqual([
    [null, true, null],
    [null, false, null],
    [null, false, { kind: "leave" }],
  ]);
});

it("lets the viewer leave at once while the stream loads, and starts nothing after that", async () => {
  let loaded = () => {};
  const { player, playback, fake } = await setUp({
    prepare({ engine }) {
      // Loading lasts until the test calls loaded, which it does only after the viewer has left.
      engine.load = () => new Promise((resolve) => (loaded = resolve));
    },
  });
  expect([player.key("playPause"), player.holdsScreen(), playback.state().exit]).toEqual([true, false, null]);
  player.key("back");
  expect(playback.state().exit).toEqual({ kind: "leave" });
  loaded();
  await settle();
  expect(fake.state.playing).toBe(false);
});

it("shows the viewer's place while the stream still loads at its beginning", async () => {
  // The helpers are declared further down, which works because test bodies run after the whole
  // module has been evaluated.
  const { playback } = await setUp({
    descriptor: { ...withBreaks(adBreak(0)).descriptor, resumeSec: 1200 },
    prepare(fake) {
      // The engine reports 0 during loading, right where the ad break lies. Neither that position
      // nor the ad may show in place of 1200.
      fake.engine.load = () => {
        fake.emitEngineTime(0);
        return new Promise(() => {});
      };
    },
  });
  expect(playback.state()).toMatchObject({
    controls: { position: 1200, duration: DURATION },
    serverAd: null,
  });
});

it("returns to the control that had focus, and from the scrubber to the button under it", async () => {
  const { player } = await setUp();
  player.focused("startOver");
  player.focused("scrubber");
  expect([player.transportEntry(), player.focusToRestore()]).toEqual(["startOver", "scrubber"]);
  // The descriptor names no next title, so this button isn't in the transport row and focus falls
  // back to playPause.
  player.focused("nextEpisode");
  expect([player.transportEntry(), player.focusToRestore()]).toEqual(["playPause", "playPause"]);
});

it("waits for the viewer where the platform refuses to play", async () => {
  const { playback, player, fake } = await setUp({
    prepare({ engine }) {
      const { play } = engine;
      // Refuses once and puts the working play back, so the viewer's own press succeeds.
      engine.play = async () => {
        engine.play = play;
        throw new Error("refused");
      };
    },
  });
  expect(playback.state().controls.busy.want).toBe(false);
  player.press("playPause");
  expect(fake.state.playing).toBe(true);
});

it("knows where the viewer is who seeks back before the first play", async () => {
  const { player, playback, fake, play } = await setUp({
    descriptor: { resumeSec: 1200 },
    prepare({ engine }) {
      engine.play = () => Promise.reject(new Error("refused"));
    },
  });
  play(1200);
  player.key("seekBackward");
  play(1190);
  expect(playback.position()).toBeUndefined();
  fake.engine.play = async () => fake.focusGained();
  player.key("playPause");
  // 1192 lies below the original start at 1200 and still counts, as the viewer's seek has replaced
  // that start.
  play(1191, 1192);
  expect(playback.position()).toBe(1192);
});

it("reports a broken stream once, however often the engine does", async () => {
  const broken = await setUp({
    prepare(fake) {
      // One failure arrives twice here, as an error event and as a rejected load.
      fake.engine.load = async () => {
        fake.emitError("PLAYBACK");
        throw new Error("broken");
      };
    },
  });
  expect(broken.heard).toEqual(["broken undefined"]);

  const { player, heard, fake, play } = await setUp();
  play(50);
  // The seek never arrives, so the report must name 50, where the viewer was, and not the target.
  fake.engine.seek = () => {};
  player.key("seekForward");
  fake.emitError("PLAYBACK");
  fake.emitError("PLAYBACK");
  expect(heard).toEqual(["picture", "broken 50"]);
});

it("stays at a later place of another device when the stream breaks there", async () => {
  let newest: StartPlace = { sec: 300, stored: true };
  newest.newest = () => newest;
  const { heard, fake, play } = await setUp({ start: newest });
  play(300, 315);
  newest = { sec: 1500, stored: true };
  // The engine doesn't jump by itself: 315 sets off the move, and the emitted 1500 is its arrival.
  fake.engine.seek = () => {};
  play(315, 1500);
  fake.emitError("PLAYBACK");
  expect(heard.at(-1)).toBe("broken 1500");
});

it("tells an end from a stream that never began", async () => {
  // The end comes 0.3 s after the start with no timer time passed, so it doesn't count as the end
  // of the film.
  const early = await setUp({ descriptor: { resumeSec: 1200 } });
  early.play(1200.3);
  early.fake.emitEnded();
  expect(early.playback.state()).toMatchObject({
    exit: null,
    controls: { position: 0, busy: { want: false } },
  });
  early.play(0);
  expect(early.playback.position()).toBeUndefined();

  const { player, timers, fake, play } = await setUp();
  play(10);
  timers.advance(10_000);
  fake.emitEnded();
  expect(player.exit()).toEqual({ kind: "leave" });
});

it.each([
  { key: "select" as const, does: "goes back to the place that they found", sec: 3580, exit: null },
  { key: "playPause" as const, does: "plays from there", sec: 3580, exit: null },
  { key: undefined, does: "plays from there with a headset", sec: 3580, exit: null },
  { key: "back" as const, does: "leaves without it", sec: DURATION, exit: { kind: "leave" } },
])("lets the viewer at the end stay on the time line, who $does", async ({ key, sec, exit }) => {
  const { player, timers, fake, play } = await setUp();
  play(10);
  timers.advance(10_000);
  play(DURATION - 10);
  // The overlay has hidden itself during the 10 s and must be visible again before the seek bar
  // takes keys. From 3590, focusLeft then previews 3580, and that preview holds back the exit.
  player.key("focusUp");
  player.focused("scrubber");
  player.key("focusLeft");
  play(DURATION);
  fake.emitEnded();
  expect([player.exit(), player.seekBar().preview]).toEqual([null, 3580]);
  if (key) player.key(key);
  else {
    // It begins anew before anybody knows of it.
    play(1);
    // The engine's restart at 1 s isn't taken for the viewer's place. Only resume acts on it, by
    // going to the preview.
    expect(player.playback.position()).toBe(DURATION);
    player.playback.resume();
  }
  if (key === "select") player.pressScrubber();
  expect([player.exit(), fake.state.position, fake.state.playing]).toEqual([exit, sec, exit === null]);
});

/**
 * Breaks count in stream time: adBreak(600) covers 600 to 660, with two ads in its 60 s.
 */
const adBreak = (startSec: number, skippable = false): ServerAdBreak => ({
  id: `b${startSec}`,
  startSec,
  durationSec: 60,
  adCount: 2,
  skippable,
  slate: false,
});
const withBreaks = (...breaks: ServerAdBreak[]) => ({
  descriptor: { ads: { mode: "ssai" as const, breaks, personalised: false } },
});

it("plays the ads on the way of a seek once, and goes on to its target", async () => {
  const { player, playback, fake, play, timers } = await setUp(withBreaks(adBreak(600)));
  const seekTo = (sec: number) => {
    const { controls } = playback.state();
    timers.advance(5000);
    // Hands the driver a ready seek, so any second can be the target without stepping there by
    // keys.
    playback.step({ state: controls, effect: { kind: "seek", to: sec }, consumed: true });
    return fake.state.position;
  };
  play(100);
  expect(seekTo(1000)).toBe(600);
  play(601);
  expect(playback.state()).toMatchObject({ serverAd: { ad: 1, count: 2, remainingSec: 29 } });
  expect(playback.position()).toBe(1000);
  // A seek during the ads doesn't move the engine but replaces the target. After the break it
  // lands on 1160, which is 1100 plus the 60 s of ads.
  expect([seekTo(1100), player.canSkipAd()]).toEqual([601, false]);
  play(659.97);
  expect(fake.state.position).toBe(1160);
  expect(seekTo(590)).toBe(590);
  // The break was already played, so running into it again jumps straight to its end at 660.
  play(600.2);
  expect(fake.state.position).toBe(660);
});

it("skips ads that may be skipped", async () => {
  const { player, playback, fake, play } = await setUp({ ...withBreaks(adBreak(600, true)), skip: true });
  play(599, 601);
  expect(player.canSkipAd()).toBe(true);
  playback.skipAd();
  expect(fake.state.position).toBe(660);
});

it("plays with the tracks that the viewer picks, and keeps them", async () => {
  const text = [{ id: "x1", label: "English", language: "en", role: "subtitle" as const }];
  const { player, fake, heard } = await setUp({ descriptor: { tracks: { audio: [], text } } });
  // The engine knows its track by language only, while the choice is saved under the descriptor's
  // id, x1.
  fake.setTracks([], [{ language: "en" }]);
  const [english] = player.menu().text;
  if (english) player.pick(english);
  expect([fake.state.selectedText, heard.at(-1)]).toEqual([{ language: "en" }, { text: "x1" }]);
});
