import type { AdReport, AdState } from "../../models/ads";
import type { TrackPrefs } from "../../models/playback/controls/track-prefs";
import type { AdPlan } from "../../models/playback/playback-descriptor";
import type { NextTarget, PlaybackSnapshot } from "../../models/playback/playback-snapshot";
import type { EngineAdEvent, EngineCallbacks, PlayerEngine } from "../../models/playback/player-engine";
import type { Timers } from "../../models/ports";
import type { PlaybackSessionOptions } from "./playback-session";

/** The ads that the device requests and plays itself, for one playback. Times are seconds of content. */
export interface ClientAds {
  /** Settles once the ads before the content are with the engine, or won't come. */
  prepare(): Promise<void>;
  inBreak(): boolean;
  /** Where a seek forward must stop for a break first. */
  seekThrough(fromSec: number, toSec: number): number | undefined;
  contentTime(positionSec: number, durationSec: number): void;
  onAdEvent(event: EngineAdEvent): void;
  skip(): void;
  close(): void;
}

export interface ClientAdsRequest {
  settings: NonNullable<AdPlan["csai"]>;
  personalised: boolean;
  engine: PlayerEngine;
  timers: Timers;
  resumeSec: number;
  durationSec?: number;
  autoplayed: boolean;
  onState(ad: AdState | undefined, canSkip: boolean): void;
  onAdReport(report: AdReport): void;
  onBreakDone(): void;
}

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
  /** Without it, nothing is played where the device should request ads. */
  csai?(request: ClientAdsRequest): ClientAds | undefined;
  /** Hears while content is being watched. */
  prerollCap?: { watching(on: boolean): void };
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
