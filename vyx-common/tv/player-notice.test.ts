import { expect, it } from "vitest";
import { refusalOf } from "../models/playback";
import { ApiError } from "../models/service";
import { noticeFor } from "./player-notice";

it.each<[ApiError, object | "signOut"]>([
  [new ApiError(401, "AUTH_REQUIRED"), "signOut"],
  [
    new ApiError(403, "KIDS_LIMIT"),
    { testID: "tv-player-kids", action: "back", err: { code: "KIDS_LIMIT" } },
  ],
  [new ApiError(404, "NOT_FOUND"), { testID: "tv-player-unavailable", hint: "player.unavailableHint" }],
  [new ApiError(403, "GEO_BLOCKED", "G1"), { testID: "tv-player-refused", err: { supportCode: "G1" } }],
  [new ApiError(409, "STREAM_LIMIT"), { testID: "tv-player-refused", title: "player.error" }],
  [new ApiError(500, "X"), { testID: "tv-player-error", action: "retry", err: { code: "X" } }],
])("says what %s means for the viewer", (error, notice) => {
  const shown = noticeFor(refusalOf(error));
  if (typeof notice === "string") expect(shown).toBe(notice);
  else expect(shown).toMatchObject(notice);
});
