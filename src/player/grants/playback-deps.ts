import type { StreamDeps } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { timers } from "../../platform/timers";
import { endSession } from "../session";
import { appPlaybackAds, fromRelease, heldStream, holdStream, noAnswer, startTitle } from "../start";

/** Starts at the service only. */
export const defaultStreamDeps: StreamDeps = {
  start: (titleId) => apiClient.startPlayback(titleId, appPlaybackAds()),
  stop: endSession,
  now: timers.now,
  held: { hold: holdStream, get: heldStream, noAnswer },
  fromRelease,
};

/** Starts out of the held release as well, for whom that is meant. */
export const playbackDeps = (signedIn: boolean): StreamDeps => ({
  ...defaultStreamDeps,
  start: (titleId) => startTitle(titleId, signedIn),
});
