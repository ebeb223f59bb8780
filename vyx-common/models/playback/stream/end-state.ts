import { ApiError } from "../../service";
import type { KidsStopCode } from "../session-rules";
import type { PlayFailure } from "../start/play-failure";

/** What a player shows once playback is over. */
export type EndState =
  | { status: "failed"; failure: PlayFailure }
  | { status: "background" }
  | { status: "elsewhere" }
  | { status: "kids"; code: KidsStopCode };

export type PlaybackEnd =
  { kind: "engine-error" } | { kind: "stopped"; why: "background" | "elsewhere" | KidsStopCode };

export function afterEnd(end: PlaybackEnd): EndState {
  if (end.kind === "engine-error") {
    return { status: "failed", failure: { kind: "error", err: new ApiError(0, "PLAYBACK") } };
  }
  if (end.why === "background" || end.why === "elsewhere") return { status: end.why };
  return { status: "kids", code: end.why };
}

const FAILURE_NOTICES: Readonly<Record<PlayFailure["kind"], "player-unavailable" | "player-error">> = {
  unavailable: "player-unavailable",
  kids: "player-error",
  auth: "player-error",
  error: "player-error",
};

export const failureNotice = ({ kind }: Pick<PlayFailure, "kind">) => FAILURE_NOTICES[kind];
