import type { PlaybackMarkers } from "../playback-descriptor";
import { LIVE_EDGE_SEC } from "./live-position";

/** A build's own times for its players; what isn't a sensible number doesn't count. */
export interface PlayerTimes {
  player?: { chromeHideMs?: unknown; nextCountdownSec?: unknown };
}

/** A player's controls hide when nobody has used them for so long: those of films on television, and all others. */
export const OVERLAY_HIDE_MS = 5000;
export const CHROME_HIDE_MS = 4000;

export function chromeHideMs({ player }: PlayerTimes, fallback: number): number {
  const ms = player?.chromeHideMs;
  return typeof ms === "number" && Number.isFinite(ms) && ms > 0 ? ms : fallback;
}

export function nextCountdownSec({ player }: PlayerTimes, fallback: number): number {
  const seconds = player?.nextCountdownSec;
  return typeof seconds === "number" && Number.isInteger(seconds) && seconds > 0 ? seconds : fallback;
}

/** How many episodes in a row have started by themselves. */
export const nextChain = (chain: number, automatic: boolean): number => (automatic ? chain + 1 : 0);

export function inIntro({ introStart, introEnd }: PlaybackMarkers = {}, contentSec: number): boolean {
  if (introStart === undefined || introEnd === undefined) return false;
  return introStart <= contentSec && contentSec < introEnd;
}

export function creditsAt(
  { creditsStart = 0 }: PlaybackMarkers = {},
  durationSec: number,
): number | undefined {
  const hasLength = Number.isFinite(durationSec) && durationSec > 0;
  return creditsStart > 0 && !(hasLength && creditsStart >= durationSec) ? creditsStart : undefined;
}

/** `elapsedSec`: since the stream was joined at its live edge, from where its positions count. */
export const behindLiveSec = (elapsedSec: number, positionSec: number): number =>
  Math.max(0, Math.round(elapsedSec - positionSec));
export const atLiveEdge = (behindSec: number): boolean => behindSec < LIVE_EDGE_SEC;
export const goLivePosition = (elapsedSec: number): number => Math.max(0, elapsedSec);
export const startOverPosition = (offsetSec: number): number => 0 - Math.max(0, offsetSec);
