import type { LiveDescriptor, PlaybackDescriptor } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { availability, onBackOnline } from "../../app/online-reporting";
import { profilePolicies } from "../../app/session/profile-policies";
import { createStorage } from "../../platform/storage/storage";
import { timers } from "../../platform/timers";
import { dropSession, isHeldSession } from "../start/held-streams";
import { serviceStarts } from "../start/service-starts";
import { createPendingProgress } from "./create-pending-progress";
import { type SessionFields, startLateSession } from "./late-session";
import { createLiveSessions } from "./live-sessions";
import * as playback from "./playback-session";
import {
  createDeviceSession,
  createServerSession,
  type RunningSession,
  type StreamSessionOptions,
  type WantedSession,
} from "./stream-session";

const live = createLiveSessions();
const pending = createPendingProgress({
  storage: createStorage,
  stopSession: apiClient.stopSession,
  onBackOnline,
  liveBeat: live.liveBeat,
  now: timers.now,
});
const services = {
  api: apiClient,
  timers,
  pending,
  live,
  held: { dropSession, isHeldSession },
  kidsStop: profilePolicies.stopNow,
};

export const { keepPosition, forgetPosition, pendingPositions, flushPending, initPendingProgress } = pending;
export const { registerLiveSession } = live;

export const createStreamSession = (
  sessionId: string,
  periodMs: number,
  onElsewhere: () => void,
  options: () => StreamSessionOptions,
): RunningSession => createServerSession(services, sessionId, periodMs, onElsewhere, options);

export const createLocalSession = (periodMs: number, options: () => StreamSessionOptions): RunningSession =>
  createDeviceSession(services, periodMs, options);

/** Ends a session that is no longer needed, wherever it stands. Failures don't matter. */
export const endSession = (sessionId: string): Promise<void> =>
  live.endSession(sessionId, (id) => apiClient.stopSession(id)).catch(() => {});

/** Stops a session that was started too late: its player has closed. */
export const stopLate = (sessionId: string): void => void endSession(sessionId);

let lateSessions: Promise<unknown> = Promise.resolve();

/** Ends a session that is still to arrive. The next one waits for that, or it might be one too many. */
export function endLate(sessionId: Promise<string>): void {
  lateSessions = Promise.all([lateSessions, sessionId.then(endSession)]);
}

const startSession = ({ item }: WantedSession): Promise<PlaybackDescriptor | LiveDescriptor> =>
  item.kind === "title"
    ? serviceStarts.startPlayback(item.titleId)
    : serviceStarts.startLivePlayback(item.channelId, item.slotId);

const startLate = (wanted: WantedSession, onStarted: (session: SessionFields) => void) =>
  startLateSession({
    ...wanted,
    timers,
    availability,
    start: () => lateSessions.then(() => startSession(wanted)),
    stopLate,
    onStarted(start) {
      onStarted(start);
      wanted.onStarted?.(start);
    },
  });

export const createPlaybackSession = (
  first: SessionFields,
  onElsewhere: () => void,
  options: () => StreamSessionOptions,
): RunningSession =>
  playback.createPlaybackSession(
    { createStreamSession, createLocalSession, startLate },
    first,
    onElsewhere,
    options,
  );
