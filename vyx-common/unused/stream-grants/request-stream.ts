import type { PlaybackDescriptor } from "../../models/playback/playback-descriptor";
import { isPlayable } from "../../models/playback/start/is-playable";
import {
  allowsHeld,
  refusalOf,
  type StreamError,
  type StreamRefusal,
} from "../../models/playback/start/play-failure";
import { ApiError } from "../../models/service";
import { grantState, newGrant, type StreamGrant } from "./stream-grant";

export interface StreamDeps {
  start(titleId: string): Promise<PlaybackDescriptor>;
  stop(sessionId: string): Promise<unknown>;
  now(): number;
  /** Cached responses, for when the service doesn't respond. */
  held?: {
    hold(titleId: string, descriptor: PlaybackDescriptor): void;
    get(titleId: string): PlaybackDescriptor | undefined;
    /** Whether they may be used after this failure, in place of the usual rule. */
    noAnswer?(error: unknown): boolean;
  };
  /** Whether a response may play without a session. */
  fromRelease?(descriptor: PlaybackDescriptor): boolean;
}

export type GrantOutcome = { kind: "granted"; grant: StreamGrant } | StreamRefusal | StreamError;
export type RenewalOutcome =
  { kind: "renewed"; grant: StreamGrant; resumeSec?: number } | StreamRefusal | StreamError;
export type StreamOutcome = GrantOutcome | RenewalOutcome;

const canPlay = (descriptor: PlaybackDescriptor, { fromRelease }: StreamDeps) =>
  isPlayable(descriptor, fromRelease?.(descriptor) === true);

const stopQuietly = (sessionId: string, { stop }: StreamDeps): Promise<unknown> =>
  stop(sessionId).catch(() => {});

export async function requestStream(
  titleId: string,
  deps: StreamDeps,
  { useHeld = true }: { useHeld?: boolean } = {},
): Promise<GrantOutcome> {
  const { start, held, now } = deps;
  let descriptor: PlaybackDescriptor;
  try {
    descriptor = await start(titleId);
  } catch (error) {
    const isHeldAllowed = useHeld && (held?.noAnswer?.(error) ?? allowsHeld(error));
    const earlier = isHeldAllowed ? held?.get(titleId) : undefined;
    if (!earlier || !canPlay(earlier, deps)) return refusalOf(error);
    return { kind: "granted", grant: { ...newGrant(titleId, earlier, now()), held: true } };
  }
  if (canPlay(descriptor, deps)) {
    held?.hold(titleId, descriptor);
    return { kind: "granted", grant: newGrant(titleId, descriptor, now()) };
  }
  if (descriptor.sessionId) await stopQuietly(descriptor.sessionId, deps);
  return { kind: "error", retry: true, err: new ApiError(0, "NO_STREAM") };
}

async function endGrant(grant: StreamGrant | null | undefined, deps: StreamDeps) {
  if (grant && !grant.ended && grant.sessionId) await stopQuietly(grant.sessionId, deps);
}

/** Reuses the current grant, or requests another. */
export async function ensureStream(
  titleId: string,
  grant: StreamGrant | null | undefined,
  deps: StreamDeps,
): Promise<GrantOutcome> {
  if (grant?.titleId === titleId && grantState(grant, deps.now()) === "valid")
    return { kind: "granted", grant };
  await endGrant(grant, deps);
  return requestStream(titleId, deps);
}

/** Gets another stream for a title whose stream has failed. */
export async function renewStream(
  grant: StreamGrant,
  positionSec: number | undefined,
  deps: StreamDeps,
): Promise<RenewalOutcome> {
  await endGrant(grant, deps);
  const outcome = await requestStream(grant.titleId, deps, { useHeld: false });
  if (outcome.kind !== "granted") return outcome;
  const isKnown = positionSec !== undefined && Number.isFinite(positionSec);
  return { kind: "renewed", grant: outcome.grant, ...(isKnown && { resumeSec: Math.max(0, positionSec) }) };
}
