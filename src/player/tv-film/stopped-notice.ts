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
  if (failure.kind !== "error") return UNAVAILABLE_NOTICE;
  const notice = noticeFor(refusalOf(failure.err));
  return notice === "signOut" ? PLAYBACK_NOTICE : notice;
}
