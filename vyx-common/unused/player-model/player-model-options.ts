import type { CsaiConfig, PrerollCap } from "../../models/ads";
import type { TrackPrefs } from "../../models/playback/controls/track-prefs";
import type { NextTarget, PlaybackSnapshot } from "../../models/playback/playback-snapshot";
import type { EngineCallbacks, PlayerEngine } from "../../models/playback/player-engine";
import type { PlaybackSessionOptions } from "./playback-session";

export interface PlayerModelOptions
  extends Pick<
    PlaybackSessionOptions,
    "api" | "timers" | "context" | "progress" | "onKidsStop" | "onAuthRequired"
  > {
  createEngine(callbacks: EngineCallbacks): PlayerEngine;
  autoplay?: boolean;
  /** How many titles in a row have started by themselves. */
  chain?: number;
  /** Plays after a title that has no next episode. */
  nextTitle?: { titleId: string; name: string };
  countdownSec?: number;
  initialVolume?: number;
  initialMuted?: boolean;
  trackPrefs?: TrackPrefs;
  profileId?: string | null;
  /** Without it, no ads are played where the device should request them. */
  csai?(ads: { personalised: boolean }): CsaiConfig | undefined;
  prerollCap?: PrerollCap;
  onChange?(snapshot: PlaybackSnapshot): void;
  onNext?(target: NextTarget, how: { auto: boolean; chain: number }): void;
  onToggleFullscreen?(): void;
}

export interface StartOptions {
  /** Wins over the place that the response remembers. */
  startSec?: number;
  /** False when the viewer was there a moment ago, and goes on whatever is left of the title. */
  stored?: boolean;
  autoplayed?: boolean;
}
