import type { AdState, PrerollCap } from "vyx-common/models/ads";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";
import { type ControlsState, initialControls } from "vyx-common/tv";
import type { AdRules } from "../ads/ad-rules";
import type { DeviceAdState } from "../chrome/chrome-rules";
import type { StartPlace } from "../start/create-title-places";
import type { StreamEngineOptions } from "../stream/stream-engine";

/** Where playback leads once it is over. */
export type PlayerExit = { kind: "leave" | "next" };

export interface TvEngineState {
  controls: ControlsState;
  /** The ad that the device plays in place of the stream. */
  client: DeviceAdState;
  /** One that is part of the stream. */
  serverAd: AdState | null;
  hasPicture: boolean;
  /** The title has played out. */
  hasEnded: boolean;
  /** The viewer has chosen to leave. */
  exit: PlayerExit | null;
}

/** Before the stream has loaded, the controls already show where it will begin. */
export const initialPlayback = (startSec: number, durationSec = Number.NaN): TvEngineState => ({
  controls: { ...initialControls(), position: startSec, duration: durationSec },
  client: { ad: null, canSkip: false },
  serverAd: null,
  hasPicture: false,
  hasEnded: false,
  exit: null,
});

export interface TvEngineDriverOptions {
  descriptor: PlaybackDescriptor;
  /** The requested title or episode. */
  titleId: string;
  start: StartPlace;
  choice: StreamEngineOptions["choice"];
  timers: Timers;
  adRules: AdRules;
  prerollCap: PrerollCap;
  /** Sends the viewer's position to the service at once. */
  beatNow(): void;
  onFirstPicture(): void;
  onTracks(): void;
  /** Playback has stopped without the viewer's doing. */
  onStopped(): void;
  /** The viewer presses Play on a headset after the end. */
  onPlayAfterEnd(): void;
  /** Seconds of the title. */
  onPosition(sec: number): void;
  /** The stream broke. Another may play in its place. */
  onBroken(): void;
  /** The stream can't be played. */
  onFailure(): void;
}
