import { ApiError } from "../service";
import { DEFAULT_HEARTBEAT_SEC } from "./playback-descriptor";

const LONGEST_POSITION_SEC = 86_400;

export const KIDS_BEDTIME = "KIDS_BEDTIME";
export const KIDS_STOP_CODES = ["KIDS_LIMIT", KIDS_BEDTIME] as const;
export type KidsStopCode = (typeof KIDS_STOP_CODES)[number];

export const isKidsStopCode = (code: string): code is KidsStopCode =>
  KIDS_STOP_CODES.some((candidate) => candidate === code);

/** A position as the service takes it. */
export const positionParam = (seconds: number | null | undefined): number | undefined =>
  typeof seconds === "number" && Number.isFinite(seconds)
    ? Math.min(LONGEST_POSITION_SEC, Math.max(0, Math.floor(seconds)))
    : undefined;

export const heartbeatMs = (heartbeatSec: number | undefined): number =>
  (heartbeatSec && heartbeatSec > 0 ? heartbeatSec : DEFAULT_HEARTBEAT_SEC) * 1000;

/** What a failed heartbeat means for playback: most failures mean nothing. */
export function beatOutcome(error: unknown): "ok" | "elsewhere" | KidsStopCode {
  if (!(error instanceof ApiError)) return "ok";
  if (error.status === 410) return "elsewhere";
  return error.status === 403 && isKidsStopCode(error.code) ? error.code : "ok";
}
