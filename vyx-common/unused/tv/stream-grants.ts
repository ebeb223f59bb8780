import type { StreamDeps } from "../../models/playback";
import type { ApiClient } from "../../models/service";

export {
  beatAccepted,
  beatUnanswered,
  cdnRefused,
  ensureStream,
  grantEnded,
  grantState,
  needsRenewal,
  playableUrl,
  refusalOf,
  renewalAllowed,
  renewStream,
  requestStream,
} from "../../models/playback";

/** Streams that the service alone grants. */
export const streamDepsFor = (api: Pick<ApiClient, "startPlayback" | "stopSession">): StreamDeps => ({
  start: (titleId) => api.startPlayback(titleId),
  stop: (sessionId) => api.stopSession(sessionId),
  now: Date.now,
});
