import { timers } from "../timers";
import { createVideoPlayer } from "../video/video-player";
import { createLayeredPlayer } from "./native-player-layer";
import type { NativePlayerModule } from "./native-player-port";

const MODULE: NativePlayerModule = { NativePlayer: () => createLayeredPlayer(createVideoPlayer, timers) };

/** The player that shows ads, where this platform has it. */
export const nativePlayerModule = (): NativePlayerModule | undefined => MODULE;
