import { createLayeredPlayer } from "./native-player-layer";
import type { NativePlayerModule } from "./native-player-port";
import { timers } from "./timers";
import { createVideoPlayer } from "./video-player";

const MODULE: NativePlayerModule = { NativePlayer: () => createLayeredPlayer(createVideoPlayer, timers) };

/** The player that shows ads, where this platform has it. */
export const nativePlayerModule = (): NativePlayerModule | undefined => MODULE;
