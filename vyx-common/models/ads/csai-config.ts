import type { PlayerEngine } from "../playback/player-engine";
import type { Timers } from "../ports/ports";
import type { ClientPlatform } from "../remote-config/catalogue";
import type { CsaiTagUrls } from "../remote-config/csai-tags";
import type { AdFetch } from "./ad-fetch";
import type { AdMacros, Random } from "./ad-macros";
import type { AdReport, AdState } from "./ad-state";
import type { BeaconFirer } from "./beacon-firer";
import type { CsaiSettings } from "./csai-breaks";
import type { MediaPreference } from "./pick-media";
import type { PrerollCap } from "./preroll-cap";

/** How a player requests ads itself. */
export interface CsaiConfig {
  fetch: AdFetch;
  platform: ClientPlatform;
  tags: CsaiTagUrls;
  /** From when a break is due to its first picture. */
  timeoutMs: number;
  skipEnabled: boolean;
  macros?(): Promise<AdMacros>;
  /** Whether the viewer still agrees to personalised ads. */
  agrees?(): boolean;
  media?: MediaPreference;
  beacons?: BeaconFirer;
  random?: Random;
}

export interface CsaiPlaybackOptions {
  config: CsaiConfig;
  settings: CsaiSettings;
  personalised: boolean;
  engine: PlayerEngine;
  timers: Timers;
  resumeSec?: number;
  durationSec?: number;
  prerollCap?: PrerollCap;
  /** The title follows another by itself. */
  autoplayed?: boolean;
  onState(ad: AdState | undefined, canSkip: boolean): void;
  onAdReport?(report: AdReport): void;
  onBreakDone(breakId: string): void;
}
