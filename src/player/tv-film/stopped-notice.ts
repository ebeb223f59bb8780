import { refusalOf } from "vyx-common/models/playback";
import {
  ELSEWHERE_NOTICE,
  kidsStopNotice,
  noticeFor,
  PLAYBACK_NOTICE,
  type PlayerNotice,
  UNAVAILABLE_NOTICE,
} from "vyx-common/tv";
import type { FullPlayerState } from "../stream/stream-host";

/** What the viewer reads once nothing plays any more. */
export function stoppedNotice(
  state: Extract<FullPlayerState, { status: "kids" | "elsewhere" | "failed" }>,
): PlayerNotice {
  if (state.status === "elsewhere") return ELSEWHERE_NOTICE;
  if (state.status === "kids") return kidsStopNotice(state.code);
  const { failure } = state;
  switch (failure.kind) {
    case "unavailable":
    case "kids":
    case "auth":
      return UNAVAILABLE_NOTICE;
    case "error": {
      const notice = noticeFor(refusalOf(failure.err));
      return notice === "signOut" ? PLAYBACK_NOTICE : notice;
    }
  }
}
