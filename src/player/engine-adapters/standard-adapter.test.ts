import { expect, it } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createFakeVideoPlayer } from "../../platform/video/video-player.fixture";
import { createStandardAdapter } from "./standard-adapter";

const FILM = { streamUrl: "film.m3u8" };
const LIVE = { streamUrl: "live.m3u8", live: true };

function setUp() {
  const fake = createFakeVideoPlayer();
  const timers = createFakeTimers();
  const heard: string[] = [];
  const engine = createStandardAdapter(
    fake.player,
    {
      onTime: (positionSec) => heard.push(`time ${positionSec}`),
      onPlayingChange: (playing) => heard.push(playing ? "playing" : "stopped"),
      onInterrupted: () => heard.push("interrupted"),
      onResumed: () => heard.push("resumed"),
      onError: (code) => heard.push(`error ${code}`),
      onEnded: () => heard.push("ended"),
      onTracks: () => heard.push("tracks"),
    },
    timers,
  );
  async function start(source = FILM) {
    await engine.load(source);
    await engine.play();
    fake.setPlaying(true);
    heard.length = 0;
  }
  return { ...fake, timers, heard, engine, start };
}

it("counts a live stream from where it was joined", async () => {
  const { engine, player, reach, heard, state } = setUp();
  state.duration = Number.POSITIVE_INFINITY;
  await engine.load(LIVE);
  reach(0);
  reach(120);
  engine.seek(-30);
  expect(player.currentTime).toBe(90);
  reach(90);
  engine.seek(0);
  expect(player.currentTime).toBe(120);
  expect(heard).toEqual(["time 0", "time 0", "time 0", "time -30"]);
});

it("counts a live stream that is over from its end, wherever it is joined", async () => {
  const { engine, player, reach, heard } = setUp();
  await engine.load(LIVE);
  engine.seek(-60);
  expect(player.currentTime).toBe(40);
  reach(41);
  expect(heard.at(-1)).toBe("time -59");
});

it("stays where the viewer was until a stream that is loaded again is back there", async () => {
  const { engine, reach, heard } = setUp();
  await engine.load({ ...FILM, startSec: 50 });
  reach(0);
  engine.seek(50);
  reach(0);
  reach(49.9);
  reach(50.2);
  engine.seek(10);
  reach(10);
  expect(heard.splice(0)).toEqual(["time 50", "time 50", "time 50", "time 49.9", "time 50.2", "time 10"]);

  await engine.load({ ...FILM, startSec: 50 });
  reach(0);
  // Nothing was heard of it for a while.
  reach(55);
  expect(heard).toEqual(["time 50", "time 50", "time 55"]);
});

it("tells an unwanted pause only once it has lasted", async () => {
  const { start, setPlaying, timers, heard, calls } = setUp();
  await start();
  setPlaying(false);
  timers.advance(999);
  setPlaying(true);
  expect(heard).toEqual(["playing"]);

  heard.length = 0;
  setPlaying(false);
  timers.advance(1000);
  expect(heard).toEqual(["interrupted", "stopped"]);
  expect(calls.at(-1)).toBe("pause");
});

it("tells that it plays without a request only once that has lasted", async () => {
  const { engine, start, setPlaying, reach, heard } = setUp();
  await start();
  engine.pause();
  heard.length = 0;
  for (const isPlaying of [true, false, true]) {
    setPlaying(isPlaying);
    reach(10);
    reach(10.9);
  }
  expect(heard).not.toContain("resumed");
  reach(11);
  reach(13);
  expect(heard.filter((event) => event === "resumed")).toHaveLength(1);
});

it.each<[string, (fake: ReturnType<typeof setUp>) => void]>([
  ["the viewer's own pause", ({ engine }) => engine.pause()],
  [
    "waiting for data",
    ({ setStatus, setPlaying }) => {
      setStatus("loading");
      setPlaying(false);
    },
  ],
  [
    "playing out",
    ({ player, setPlaying }) => {
      player.currentTime = 99.6;
      setPlaying(false);
    },
  ],
])("tells %s at once", async (_, stop) => {
  const fake = setUp();
  await fake.start();
  stop(fake);
  expect(fake.heard).toEqual(["stopped"]);
  fake.timers.advance(5000);
  expect(fake.heard).toEqual(["stopped"]);
});

it("believes an end only of a stream that has played", async () => {
  const { engine, start, emit, heard } = setUp();
  await engine.load(FILM);
  emit("playToEnd");
  expect(heard).toEqual(["time 0"]);
  await start();
  emit("playToEnd");
  expect(heard).toEqual(["ended"]);
});

it("tells of a broken stream, and rejects what can't be loaded or may not play", async () => {
  const { engine, start, setStatus, heard, state } = setUp();
  await start();
  setStatus("error");
  expect(heard).toEqual(["error PLAYBACK"]);
  await expect(engine.load({ streamUrl: "broken" })).rejects.toThrow("broken");
  await engine.load(FILM);
  state.refuses = true;
  await expect(engine.play()).rejects.toThrow("refused");
});

it("chooses tracks by language and label", async () => {
  const { engine, player, state } = setUp();
  const described = { id: "2", language: "en", label: "English AD" };
  state.audio = [{ id: "1", language: "en" }, described, { id: "3", language: "ar" }];
  state.text = [{ id: "4", language: "ar", label: "Arabic" }];
  expect(engine.audioLanguages()).toEqual(["en", "ar"]);
  engine.selectAudioTrack({ language: "en", label: "English AD" });
  expect(player.audioTrack).toBe(described);
  engine.selectAudioTrack({ language: "en", label: "" });
  expect(player.audioTrack?.id).toBe("1");
  engine.selectTextTrack({ language: "ar", label: "Arabic" });
  expect(player.subtitleTrack?.id).toBe("4");
  engine.selectTextTrack(null);
  expect(player.subtitleTrack).toBeNull();
});

it("leaves nothing behind", async () => {
  const { engine, start, setPlaying, listening, calls, timers } = setUp();
  await start();
  setPlaying(false);
  await engine.destroy();
  expect([listening(), timers.pending(), calls.at(-1)]).toEqual([0, 0, "release"]);
});
