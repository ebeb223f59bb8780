import "vyx-common/brand/pandovira";
import { beforeEach, expect, it, vi } from "vitest";
import { createPrerollCap } from "vyx-common/models/ads";
import {
  createFakePlayerEngine,
  createFakeTimers,
  type FakePlayerEngine,
} from "vyx-common/models/memory-ports";
import { NO_ADS, type PlaybackDescriptor } from "vyx-common/models/playback";
import { createInlinePlayerController } from "./inline-player-controller";

vi.mock("../../adapters", () => ({ analytics: () => ({ capture() {} }) }));

const onError = vi.fn<(code: string) => void>();
beforeEach(() => onError.mockReset());

async function play(changes: Partial<PlaybackDescriptor> = {}, prepare?: (fake: FakePlayerEngine) => void) {
  const timers = createFakeTimers();
  let fake = createFakePlayerEngine();
  const player = createInlinePlayerController({
    descriptor: {
      sessionId: "s1",
      titleId: "match",
      title: "Match",
      resumeSec: 900,
      streamUrl: "match.m3u8",
      heartbeatSec: 30,
      ads: NO_ADS,
      ...changes,
    },
    choice: {
      kind: "standard",
      engine(callbacks) {
        fake = createFakePlayerEngine(callbacks);
        prepare?.(fake);
        return fake.engine;
      },
    },
    rules: { ads: true, skip: true, csai: () => undefined },
    deviceAds: { timers, prerollCap: createPrerollCap(timers) },
    locale: "en",
    onPaused() {},
    onError,
  });
  await player.open();
  return { player, ...fake };
}

it("begins at once and without sound, which a press brings back", async () => {
  const { player, state } = await play();
  expect(state).toMatchObject({ position: 0, playing: true, muted: true });
  player.toggleMute();
  player.togglePlay();
  expect(state).toMatchObject({ playing: false, muted: false });
  expect(player.view()).toMatchObject({ isPlaying: false, isMuted: false });
});

it("plays a match again from its beginning once it is over", async () => {
  const { player, state, emitEngineTime, emitEnded } = await play();
  emitEngineTime(3600, 3600);
  emitEnded();
  player.togglePlay();
  expect(state).toMatchObject({ position: 0, playing: true });
});

it.each([
  { audio: ["fr", "ar", "en"], offered: ["ar", "en"], selected: "en" },
  { audio: ["ar"], offered: [], selected: undefined },
])("offers $offered.length commentaries of $audio.length", async ({ audio, offered, selected }) => {
  const tracks = audio.map((language) => ({ language }));
  const { player, state, setTracks } = await play({}, (fake) => fake.setTracks(tracks));
  expect([player.view().languages, state.selectedAudio?.language]).toEqual([offered, selected]);
  if (!selected) return;
  player.choose("ar");
  setTracks(tracks);
  expect([player.view().commentary, state.selectedAudio?.language]).toEqual(["ar", "ar"]);
});

const adBreak = {
  id: "half-time",
  startSec: 600,
  durationSec: 120,
  adCount: 2,
  skippable: true,
  slate: false,
};
const ads = { mode: "ssai" as const, breaks: [adBreak], personalised: false };

it("counts a match without its ads, and plays those once", async () => {
  const { player, state, emitEngineTime } = await play({ ads });
  const timeAt = (sec: number) => {
    emitEngineTime(sec, 3720);
    return player.view().time;
  };
  expect([800, 650].map(timeAt)).toEqual([
    { positionSec: 680, durationSec: 3600 },
    { positionSec: 600, durationSec: 3600 },
  ]);
  expect(player.view()).toMatchObject({ ad: { ad: 1, count: 2 }, canSkipAd: true });
  player.skipAd();
  expect(state.position).toBe(720);
  emitEngineTime(610, 3720);
  expect(state.position).toBe(720);
});

it("never leads a live match elsewhere, and shows no time for it", async () => {
  const { player, state, emitEngineTime } = await play({ live: true, ads });
  for (const sec of [650, 719.98, 650]) emitEngineTime(sec, 3720);
  expect([player.view().time, state.position]).toEqual([null, 650]);
});

it("reports a broken stream once, and nothing after it is gone", async () => {
  const broken = await play({}, (fake) => {
    fake.engine.load = async () => {
      fake.emitError("PLAYBACK");
      throw new Error("broken");
    };
  });
  broken.emitError("PLAYBACK");
  expect(onError.mock.calls).toEqual([["PLAYBACK"]]);
  const { player, state, emitError } = await play();
  player.close();
  emitError("PLAYBACK");
  expect([state.destroyed, onError.mock.calls.length]).toEqual([true, 1]);
});
