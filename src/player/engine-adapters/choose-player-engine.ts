import type { EngineCallbacks, EngineKind, PlayerEngine } from "vyx-common/models/playback";
import type { TelemetryPort } from "vyx-common/models/ports";
import {
  type ClientPlatform,
  type FeatureValues,
  nativePlayerInEffect,
} from "vyx-common/models/remote-config";
import { errorAttributes } from "../../adapters/telemetry";
import type { NativePlayer, NativePlayerModule } from "../../platform/native-player/native-player-port";
import { createVideoPlayer } from "../../platform/video/video-player";
import type { VideoPlayer } from "../../platform/video/video-player-port";
import { createNativeAdapter } from "./native-adapter";
import { createStandardAdapter } from "./standard-adapter";

export const FALLBACK_EVENT = "player.engine.fallback";

/** One screen's player: the object that its video surface draws, and the engine over it. */
export type PlayerEngineChoice = { engine(callbacks: EngineCallbacks): PlayerEngine } & (
  | { kind: Extract<EngineKind, "standard">; standard: VideoPlayer }
  | { kind: Extract<EngineKind, "native">; native: NativePlayer }
);

export interface PlayerEngineOptions {
  values: FeatureValues;
  platform: ClientPlatform | null;
  module?: NativePlayerModule;
  telemetry(): TelemetryPort;
  createStandardPlayer?(): VideoPlayer;
}

/** The player module where it is switched on and works, else the platform's own video player. */
export function choosePlayerEngine(options: PlayerEngineOptions): PlayerEngineChoice {
  const { values, platform, module, telemetry, createStandardPlayer = createVideoPlayer } = options;

  function standard(): PlayerEngineChoice {
    const player = createStandardPlayer();
    return {
      kind: "standard",
      standard: player,
      engine: (callbacks) => createStandardAdapter(player, callbacks),
    };
  }

  function fallBack(reason: "absent" | "start_failed", thrown?: { error: unknown }) {
    try {
      telemetry().recordError(FALLBACK_EVENT, {
        "player.engine": "standard",
        "player.engine.wanted": "native",
        "player.fallback.reason": reason,
        "client.platform": platform,
        ...(thrown && errorAttributes(thrown.error)),
      });
    } catch {
      // Playback goes on without it.
    }
    return standard();
  }

  if (!platform || !nativePlayerInEffect(values, platform)) return standard();
  if (!module) return fallBack("absent");
  let player: NativePlayer;
  try {
    player = module.NativePlayer();
  } catch (error) {
    return fallBack("start_failed", { error });
  }
  return {
    kind: "native",
    native: player,
    engine: (callbacks) => createNativeAdapter(player, callbacks, currentTelemetry(telemetry)),
  };
}

function currentTelemetry(telemetry: () => TelemetryPort): TelemetryPort | undefined {
  try {
    return telemetry();
  } catch {
    return undefined;
  }
}
