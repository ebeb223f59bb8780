import { type AdReport, type AdState, createCsaiPlayback, type PrerollCap } from "vyx-common/models/ads";
import type { AdPlan, EngineAdEvent, EngineKind, PlayerEngine } from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";
import type { AdRules } from "./ad-rules";

/** The ads that the device plays itself, for one player screen. Times are seconds of content. */
export interface ScreenCsai {
  /** Starts together with the stream's load. Never fails. */
  prepare(): Promise<void>;
  /** While true, the player doesn't seek. */
  inBreak(): boolean;
  /** Where a seek goes first; the target follows when the break there is over. */
  seek(fromSec: number, toSec: number): number;
  /** That target, while the break is on. */
  wantedSec(): number | undefined;
  skip(): void;
  canSkip(): boolean;
  onAdEvent(event: EngineAdEvent): void;
  /** Call it whenever the engine starts or stops playing. */
  watching(isPlaying: boolean): void;
  close(): void;
}

export interface ScreenCsaiOptions {
  ads: AdPlan;
  engineKind: EngineKind;
  engine: PlayerEngine;
  rules: AdRules;
  timers: Timers;
  resumeSec: number;
  durationSec?: number;
  prerollCap: PrerollCap;
  autoplayed?: boolean;
  onState(state: { ad: AdState | null; canSkip: boolean }): void;
  onAdReport?(report: AdReport): void;
  /** The engine resumes at the position that the viewer had sought. */
  onSeek?(toSec: number): void;
}

/** Undefined where the device plays no ads of its own. */
export function startScreenCsai(options: ScreenCsaiOptions): ScreenCsai | undefined {
  const { ads, engineKind, engine, rules, prerollCap } = options;
  const personalised = ads.personalised === true;
  if (engineKind !== "native" || !rules.ads || ads.mode !== "csai" || !ads.csai) return undefined;
  if (!engine.scheduleAdBreaks || !engine.dropAdBreak) return undefined;
  const config = rules.csai(personalised);
  if (!config) return undefined;

  let closed = false;
  let isPlaying = false;
  /** Target of a seek that waits for the ad break on its way. */
  let heldSec: number | undefined;

  const playback = createCsaiPlayback({
    config,
    settings: ads.csai,
    personalised,
    engine,
    timers: options.timers,
    resumeSec: options.resumeSec,
    durationSec: options.durationSec || undefined,
    prerollCap,
    autoplayed: options.autoplayed,
    onState(ad, canSkip) {
      if (!closed) options.onState({ ad: ad ?? null, canSkip });
    },
    onAdReport(report) {
      if (!closed) options.onAdReport?.(report);
    },
    onBreakDone() {
      countWatching();
      const toSec = heldSec;
      heldSec = undefined;
      if (closed || toSec === undefined) return;
      options.onSeek?.(toSec);
      engine.seek(toSec);
    },
  });

  /** The engine counts as playing through a break, so its reports alone don't tell content from ads. */
  const countWatching = () => prerollCap.watching(!closed && isPlaying && !playback.inBreak());

  return {
    async prepare() {
      try {
        await playback.prepare();
      } catch {
        // The content plays without ads.
      }
    },
    inBreak: playback.inBreak,
    seek(fromSec, toSec) {
      const breakSec = playback.seekThrough(fromSec, toSec);
      heldSec = breakSec === undefined ? undefined : toSec;
      return breakSec ?? toSec;
    },
    wantedSec: () => (playback.inBreak() ? heldSec : undefined),
    skip: playback.skip,
    canSkip: playback.canSkip,
    onAdEvent(event) {
      if (closed) return;
      playback.onAdEvent(event);
      countWatching();
    },
    watching(playing) {
      if (closed) return;
      isPlaying = playing;
      countWatching();
    },
    close() {
      closed = true;
      heldSec = undefined;
      playback.close();
      countWatching();
    },
  };
}
