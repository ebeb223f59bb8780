import { expect, it } from "vitest";
import { afterEnd, playFailure } from "vyx-common/models/playback";
import { ApiError } from "vyx-common/models/service";
import { stoppedNotice } from "./stopped-notice";

it.each([
  [new ApiError(503, "MAINTENANCE"), "tv-player-error"],
  [new ApiError(404, "NOT_FOUND"), "tv-player-unavailable"],
  [new ApiError(403, "GEO_BLOCKED"), "tv-player-refused"],
  [new ApiError(409, "STREAM_LIMIT"), "tv-player-refused"],
])("says why a start came to nothing: %s", (error, testID) => {
  expect(stoppedNotice({ status: "failed", failure: playFailure(error) }).testID).toBe(testID);
});

it.each([
  ["KIDS_LIMIT", "tv-player-kids"],
  ["elsewhere", "tv-player-elsewhere"],
] as const)("says why playback was stopped: %s", (why, testID) => {
  const state = afterEnd({ kind: "stopped", why });
  expect(state.status !== "background" && stoppedNotice(state).testID).toBe(testID);
});
