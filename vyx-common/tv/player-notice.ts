import type { TextKey } from "../brand";
import type { KidsStopCode, StreamError, StreamRefusal } from "../models/playback";
import { ApiError } from "../models/service";

/** A message in place of the video. */
export interface PlayerNotice {
  testID: string;
  title: TextKey;
  hint?: TextKey;
  err?: ApiError;
  action: "retry" | "back";
  actionLabel: TextKey;
}

const RETRY = { action: "retry", actionLabel: "common.retry" } as const;
const BACK = { action: "back", actionLabel: "nav.back" } as const;

export const PLAYBACK_NOTICE: PlayerNotice = {
  testID: "tv-player-error",
  title: "player.error",
  err: new ApiError(0, "PLAYBACK"),
  ...RETRY,
};

export const ELSEWHERE_NOTICE: PlayerNotice = {
  testID: "tv-player-elsewhere",
  title: "state.elsewhere.title",
  hint: "state.elsewhere.body",
  action: "retry",
  actionLabel: "state.elsewhere.action",
};

export const kidsStopNotice = (code: KidsStopCode): PlayerNotice => ({
  testID: "tv-player-kids",
  title: "player.kidsTitle",
  err: new ApiError(403, code),
  ...BACK,
});

export const UNAVAILABLE_NOTICE: PlayerNotice = {
  testID: "tv-player-unavailable",
  title: "player.unavailable",
  hint: "player.unavailableHint",
  ...BACK,
};

const refused = (title: TextKey, err: ApiError): PlayerNotice => ({
  testID: "tv-player-refused",
  title,
  err,
  ...BACK,
});

/** The notice for a stream that wasn't granted, or "signOut" when the service wants another sign-in. */
export function noticeFor(outcome: StreamRefusal | StreamError): PlayerNotice | "signOut" {
  if (outcome.kind === "error") {
    const { err } = outcome;
    return {
      testID: "tv-player-error",
      title: "player.error",
      ...(err instanceof ApiError && { err }),
      ...RETRY,
    };
  }
  switch (outcome.reason) {
    case "auth":
      return "signOut";
    case "kids":
      return kidsStopNotice(outcome.code);
    case "unavailable":
      return UNAVAILABLE_NOTICE;
    case "territory":
      return refused("player.unavailable", new ApiError(403, outcome.code, outcome.supportCode));
    case "forbidden":
      return refused("player.unavailable", new ApiError(403, outcome.code));
    case "limit":
      return refused("player.error", new ApiError(409, "STREAM_LIMIT", outcome.supportCode));
  }
}
