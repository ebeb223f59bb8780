import { ApiError, noAnswer } from "../../service";
import { isKidsStopCode, type KidsStopCode } from "../session-rules";

const TERRITORY_CODES = ["GEO_BLOCKED", "ANONYMIZER_DETECTED"];

/** Why the service won't let this viewer play, as far as every player tells it apart. */
export type PlayFailure =
  | { kind: "kids"; code: KidsStopCode }
  | { kind: "unavailable" }
  | { kind: "auth" }
  | { kind: "error"; err: unknown };

export function playFailure(err: unknown): PlayFailure {
  if (!(err instanceof ApiError)) return { kind: "error", err };
  if (isKidsStopCode(err.code)) return { kind: "kids", code: err.code };
  if (err.status === 404) return { kind: "unavailable" };
  return err.code === "AUTH_REQUIRED" ? { kind: "auth" } : { kind: "error", err };
}

/** Whether an earlier response may be used after this failure. A service under maintenance has responded. */
export const allowsHeld = (err: unknown): boolean =>
  noAnswer(err) && !(err instanceof ApiError && err.code === "MAINTENANCE");

interface Refused {
  kind: "refused";
  retry: false;
}

export type StreamRefusal = Refused &
  (
    | { reason: "auth" | "unavailable" }
    | { reason: "kids"; code: KidsStopCode }
    | { reason: "territory"; code: string; supportCode?: string }
    | { reason: "forbidden"; code: string }
    /** `sessions` are the viewer's others, as the service lists them. */
    | { reason: "limit"; sessions: readonly unknown[]; supportCode?: string }
  );

export interface StreamError {
  kind: "error";
  retry: true;
  err: unknown;
}

const REFUSED: Refused = { kind: "refused", retry: false };

function sessionsOf(details: unknown): readonly unknown[] {
  const { sessions } = (details ?? {}) as { sessions?: unknown };
  return Array.isArray(sessions) ? sessions : [];
}

/** Classifies the error of a failed start. */
export function refusalOf(err: unknown): StreamRefusal | StreamError {
  const failure = playFailure(err);
  if (failure.kind === "kids") return { ...REFUSED, reason: "kids", code: failure.code };
  if (failure.kind !== "error") return { ...REFUSED, reason: failure.kind };
  if (!(err instanceof ApiError)) return { kind: "error", retry: true, err };
  const { status, code, supportCode, details } = err;
  if (status === 403) {
    return TERRITORY_CODES.includes(code)
      ? { ...REFUSED, reason: "territory", code, supportCode }
      : { ...REFUSED, reason: "forbidden", code };
  }
  if (status === 409 && code === "STREAM_LIMIT") {
    return { ...REFUSED, reason: "limit", sessions: sessionsOf(details), supportCode };
  }
  return { kind: "error", retry: true, err };
}
