import type { PlaybackDescriptor } from "../../models/playback/playback-descriptor";

/** How long a session outlives the heartbeat that was due. */
export const EXPIRY_GRACE_SEC = 30;

/** The right to play a title: the response to play, and how long its session counts as alive. Times are in ms. */
export interface StreamGrant {
  /** The requested title or episode. */
  titleId: string;
  streamUrl: string;
  /** Empty when the response came out of the held release, which has no session to lose. */
  sessionId: string;
  heartbeatSec: number;
  issuedAt: number;
  aliveAt: number;
  /** Given up: the stream failed or ended, another screen took over, or the application went away. */
  ended: boolean;
  descriptor: PlaybackDescriptor;
  /** The response is an earlier one. */
  held?: true;
}

export function newGrant(titleId: string, descriptor: PlaybackDescriptor, now: number): StreamGrant {
  const { streamUrl, sessionId, heartbeatSec } = descriptor;
  return {
    titleId,
    streamUrl,
    sessionId,
    heartbeatSec,
    issuedAt: now,
    aliveAt: now,
    ended: false,
    descriptor,
  };
}

export function grantState(grant: StreamGrant, now: number): "valid" | "expired" {
  if (grant.ended) return "expired";
  if (!grant.sessionId) return "valid";
  const lifeMs = (grant.heartbeatSec + EXPIRY_GRACE_SEC) * 1000;
  return now - grant.aliveAt < lifeMs ? "valid" : "expired";
}

const aliveUntil = (grant: StreamGrant, at: number): StreamGrant =>
  at < grant.aliveAt || grantState(grant, at) === "expired" ? grant : { ...grant, aliveAt: at };

export const beatAccepted = aliveUntil;
/** A service that can't respond hasn't ended the session either. */
export const beatUnanswered = aliveUntil;

export const grantEnded = (grant: StreamGrant): StreamGrant => ({ ...grant, ended: true });

/** Whether the stream's host no longer accepts the viewer's access. */
export const cdnRefused = (status: number): boolean => [401, 403, 410].includes(status);

export const playableUrl = (grant: StreamGrant, now: number): string | undefined =>
  grantState(grant, now) === "valid" ? grant.streamUrl : undefined;

export const needsRenewal = (grant: StreamGrant, now: number, status: number): boolean =>
  grantState(grant, now) === "expired" || cdnRefused(status);
