import { expect, it } from "vitest";
import type { EngineAdEvent } from "vyx-common/models/playback";
import type { NativePlayer, NativePlayerEvents } from "../../platform/native-player/native-player-port";
import { createNativeAdapter, nativeAdBreak } from "./native-adapter";

function setUp() {
  const listeners = new Map<string, (event?: unknown) => void>();
  const calls: unknown[][] = [];
  const at = { currentTime: 0, duration: 100 };
  const player = new Proxy({} as NativePlayer, {
    get(_, name: string) {
      if (name in at) return at[name as keyof typeof at];
      if (name.endsWith("Tracks")) return () => [{ id: "7", language: "en" }];
      if (name !== "addListener") return (...args: unknown[]) => void calls.push([name, ...args]);
      return (event: string, listener: () => void) => {
        listeners.set(event, listener);
        return { remove: () => listeners.delete(event) };
      };
    },
  });
  const heard: unknown[] = [];
  const recorded: unknown[][] = [];
  const engine = createNativeAdapter(
    player,
    {
      onTime: (...time) => heard.push(time),
      onEnded: () => heard.push("ended"),
      onError: (code) => heard.push(code),
      onAdEvent: (event: EngineAdEvent) => heard.push(event),
    },
    {
      recordEvent: (...event) => recorded.push(event),
      recordError(...error) {
        recorded.push(error);
        throw new Error("telemetry is down");
      },
    },
  );
  const emit = <Name extends keyof NativePlayerEvents>(
    name: Name,
    ...event: Parameters<NativePlayerEvents[Name]>
  ) => listeners.get(name)?.(...event);
  return { engine, emit, calls, heard, recorded, at, listeners };
}

it("hands breaks over in the module's form", () => {
  const ads = [{ id: "a", url: "ad.mp4", mimeType: "video/mp4", durationSec: 15, skipOffsetSec: null }];
  const times = (["start", "end", 90, -5] as const).map(
    (position) => nativeAdBreak({ id: "b", position }).timeSec,
  );
  expect(times).toEqual([0, -1, 90, 0]);
  expect(nativeAdBreak({ id: "b", position: 90, ads }).ads).toEqual([
    { uri: "ad.mp4", mimeType: "video/mp4" },
  ]);

  const { engine, calls } = setUp();
  engine.scheduleAdBreaks?.([]);
  engine.setVolume?.(1.5);
  engine.setMaxHeight();
  engine.selectTextTrack(null);
  engine.selectAudioTrack({ language: "en", label: "" });
  expect(calls).toEqual([
    ["setVolume", 1],
    ["setMaxHeight", null],
    ["selectTextTrack", null],
    ["selectAudioTrack", "7"],
  ]);
});

it("tells of ads and records what failed, even without telemetry", () => {
  const { emit, heard, recorded } = setUp();
  const error = { code: "MEDIA", domain: "ad", nativeCode: 4, httpStatus: 404 };
  emit("adBreakDue", { breakId: "b" });
  emit("adError", { breakId: "b", adIndex: 1, error });
  emit("error", error);
  expect(heard).toEqual([
    { type: "due", breakId: "b" },
    { type: "adError", breakId: "b", index: 1, code: "MEDIA" },
    "PLAYBACK",
  ]);
  const attributes = {
    "player.engine": "native",
    "error.code": "MEDIA",
    "error.domain": "ad",
    "error.native_code": "4",
    "http.response.status_code": "404",
  };
  expect(recorded).toEqual([
    ["player.native.ad_error", attributes],
    ["player.native.error", attributes],
  ]);
});

it("records a rebuffer, but not the end or the viewer's pause", async () => {
  const { engine, emit, recorded, heard, at } = setUp();
  const stop = () => {
    emit("playingChange", { isPlaying: true });
    emit("playingChange", { isPlaying: false });
  };
  await engine.load({ streamUrl: "film", live: false });
  emit("ended");
  await engine.play();
  stop();
  expect(recorded).toEqual([
    ["player.native.rebuffer", { "player.engine": "native", "player.live": "false" }],
  ]);
  at.currentTime = 99.7;
  stop();
  at.currentTime = 50;
  engine.pause();
  stop();
  expect(recorded).toHaveLength(1);
  emit("ended");
  emit("time", { currentTime: 3, duration: -1 });
  expect(heard).toEqual([[0, 100], "ended", [3, Number.POSITIVE_INFINITY]]);
});
