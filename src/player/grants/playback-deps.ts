import type { StreamDeps } from "vyx-common/models/playback";
import { timers } from "../../platform/timers";
import { endSession } from "../session";
import { fromRelease, heldStream, holdStream, noAnswer, startTitle } from "../start";
import { serviceStarts } from "../start/service-starts";

/** Starts at the service only. */
export const defaultStreamDeps: StreamDeps = {
  start: serviceStarts.startPlayback,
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
