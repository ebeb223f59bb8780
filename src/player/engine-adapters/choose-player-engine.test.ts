import { expect, it } from "vitest";
import type { NativePlayer } from "../../platform/native-player/native-player-port";
import { createFakeVideoPlayer } from "../../platform/video/video-player.fixture";
import { choosePlayerEngine, type PlayerEngineOptions } from "./choose-player-engine";
import { clientPlatform } from "./client-platform";

const ON = { native_player_enabled: true, native_player_enabled_android_tv: true };

function choose(options: Partial<PlayerEngineOptions>) {
  const errors: [string, Readonly<Record<string, unknown>>?][] = [];
  const choice = choosePlayerEngine({
    values: ON,
    platform: "android_tv",
    telemetry: () => ({ recordEvent() {}, recordError: (...error) => errors.push(error) }),
    createStandardPlayer: () => createFakeVideoPlayer().player,
    ...options,
  });
  return { kind: choice.kind, errors };
}

it("takes the player module where it is switched on", () => {
  const module = { NativePlayer: () => ({}) as NativePlayer };
  expect(choose({ module })).toEqual({ kind: "native", errors: [] });
  expect(choose({ module, values: {} })).toEqual({ kind: "standard", errors: [] });
  expect(choose({ module, platform: null })).toEqual({ kind: "standard", errors: [] });
});

it("falls back to the platform's player and says why", () => {
  const absent = choose({});
  expect(absent.kind).toBe("standard");
  expect(absent.errors).toEqual([
    [
      "player.engine.fallback",
      {
        "player.engine": "standard",
        "player.engine.wanted": "native",
        "player.fallback.reason": "absent",
        "client.platform": "android_tv",
      },
    ],
  ]);
  const fail = (): never => {
    throw new TypeError("no decoder");
  };
  expect(choose({ module: { NativePlayer: fail } }).errors[0]?.[1]).toMatchObject({
    "player.fallback.reason": "start_failed",
    "error.type": "TypeError",
    "error.message": "no decoder",
    "error.stack_trace": expect.stringContaining("no decoder"),
  });
  expect(choose({ telemetry: fail }).kind).toBe("standard");
});

it("names the client's platform", () => {
  expect(clientPlatform("android", true)).toBe("android_tv");
  expect(clientPlatform("ios", false)).toBe("ios");
  expect(clientPlatform("web", true)).toBeNull();
});
