export {
  beatAccepted,
  beatUnanswered,
  ensureStream,
  grantEnded,
  grantState,
  refusalOf,
  renewalAllowed,
  renewStream,
  type StreamDeps,
  type StreamGrant,
  type StreamOutcome,
} from "vyx-common/models/playback";
export {
  ELSEWHERE_NOTICE,
  kidsStopNotice,
  noticeFor,
  PLAYBACK_NOTICE,
  type PlayerNotice,
} from "vyx-common/tv";
export * from "./playback-deps";
export * from "./renewal-notice";
export * from "./request-stream";
