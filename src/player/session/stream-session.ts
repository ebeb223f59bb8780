import {
  beatOutcome,
  type KidsStopCode,
  type LiveDescriptor,
  noAnswer,
  type PlaybackDescriptor,
  type PlayItem,
  positionParam,
  progressSaved,
} from "vyx-common/models/playback";
import type { LifecycleState, Timers } from "vyx-common/models/ports";
import type { ApiClient } from "vyx-common/models/service";
import type { PendingProgress } from "./create-pending-progress";
import type { Picture } from "./late-session";
import type { LiveSessions } from "./live-sessions";
import { frozenTarget, type LocalProgressTarget, noteLocal, saveLocal } from "./save-local";
import { isForgotten, worthKeeping } from "./worth-keeping";

/** A stream that plays while its session is still being requested. */
export interface WantedSession {
  item: PlayItem;
  picture: Picture;
  /** The service's response to the start. The stream that plays may lack some of what it tells. */
  onStarted?(start: PlaybackDescriptor | LiveDescriptor): void;
  /** The service won't let the viewer go on. */
  onRefused(error: unknown): void;
  /** Called when playback is resumed without a session, to start it again. Otherwise it goes on, and gets a session. */
  onResumed?(): void;
}

export interface StreamSessionOptions {
  /** Seconds of content, once known. */
  position?(): number | undefined;
  /** The title or episode that plays. */
  titleId?: string;
  local?: LocalProgressTarget;
  /** Absent for guests, who need no session. */
  wanted?: WantedSession;
  onBeatAccepted?(): void;
  onBeatUnanswered?(): void;
  onKidsStop?(code: KidsStopCode): void;
  /** The session was stopped because the application went to the background. */
  onBackground?(): void;
  /** The service no longer knows the session. Without this it goes on all the same. */
  onForgotten?(): void;
}

export interface RunningSession {
  beatNow(): void;
  appState(state: LifecycleState): void;
  dispose(): void;
}

export interface SessionServices {
  /** Why the viewer, who is a child, may not watch now. */
  kidsStop(): KidsStopCode | null;
  api: Pick<ApiClient, "heartbeat" | "stopSession">;
  timers: Pick<Timers, "every">;
  pending: Pick<PendingProgress, "keepPosition" | "forgetPosition">;
  live: Pick<LiveSessions, "registerLiveSession">;
  held: {
    dropSession(sessionId: string): void;
    isHeldSession(sessionId: string): boolean;
  };
}

/** Without the service, the device checks this often whether a child may still watch. */
const KIDS_CHECK_MS = 20_000;
/** Saving here costs no request, and what isn't saved goes with the power. */
const SAVED_WITHIN_MS = 10_000;

/** Keeps the service informed while one of its streams plays, and loses no position when it can't. */
export function createServerSession(
  { api, timers, pending, live, held, kidsStop }: SessionServices,
  sessionId: string,
  periodMs: number,
  onElsewhere: () => void,
  options: () => StreamSessionOptions,
): RunningSession {
  let hasEnded = false;
  /** The last position that the service didn't take, and that waits for it with the viewer's marks. */
  let waitingSec: number | undefined;
  /** The last position that the device stored. */
  let notedSec: number | undefined;
  let beats = 0;

  /**
   * What to report. Not what waits already: whoever has paused here may have watched on elsewhere since, and the same
   * position would count as a newer one.
   */
  function progressNow(): Pick<StreamSessionOptions, "local"> & { positionSec?: number } {
    const { position, local } = options();
    const positionSec = positionParam(position?.());
    return positionSec !== undefined && positionSec === waitingSec ? {} : { positionSec, local };
  }

  /** Stores where the picture is, unless it stands still, for the same reason. */
  function note(local: LocalProgressTarget | undefined) {
    const sec = positionParam(local?.position());
    if (sec !== notedSec && noteLocal(local)) notedSec = sec;
  }

  /** The session of a kept descriptor expired long ago, so only the device can store the viewer's position. */
  const isKeptHere = () => held.isHeldSession(sessionId);

  /** The service didn't take a position: it is stored with the viewer's marks on the device, else it waits. */
  async function notTaken(
    error: unknown,
    positionSec: number | undefined,
    { local, titleId }: StreamSessionOptions,
  ) {
    if (positionSec === undefined) return;
    const isRefused = !worthKeeping(error);
    const isSaved = (!isRefused || isForgotten(error) || isKeptHere()) && saveLocal(local);
    if (isSaved) waitingSec = positionSec;
    if (isRefused && !isSaved) local?.store.confirmProgress?.(local.itemId);
    if (isRefused) await pending.forgetPosition(sessionId);
    else if (!isSaved) await pending.keepPosition(sessionId, positionSec, titleId);
  }

  async function taken(positionSec: number | undefined, { local }: StreamSessionOptions) {
    if (positionSec === undefined) return;
    waitingSec = undefined;
    // The device may have stored a later one while this was on its way.
    if (positionSec === notedSec) local?.store.confirmProgress?.(local.itemId);
    await pending.forgetPosition(sessionId);
  }

  async function stop() {
    const { positionSec, local } = progressNow();
    const last = { ...options(), local: frozenTarget(local) };
    note(last.local);
    try {
      await api.stopSession(sessionId, positionSec);
    } catch (error) {
      await notTaken(error, positionSec, last);
      return;
    }
    await taken(positionSec, last);
    progressSaved();
  }

  function end() {
    hasEnded = true;
    cancelBeats();
    cancelNotes();
    unregister();
  }

  async function endWithPosition() {
    if (hasEnded) return;
    end();
    await stop();
  }

  function beatFailed(error: unknown, positionSec: number | undefined) {
    const { onForgotten } = options();
    if (onForgotten && isForgotten(error)) {
      end();
      onForgotten();
      return;
    }
    const outcome = beatOutcome(error);
    if (outcome === "elsewhere") {
      end();
      const { local } = options();
      if (isKeptHere()) saveLocal(local);
      else local?.store.confirmProgress?.(local.itemId);
      held.dropSession(sessionId);
      onElsewhere();
      return;
    }
    const isUnanswered = noAnswer(error);
    const stopCode = (isUnanswered && kidsStop()) || outcome;
    if (stopCode !== "ok") {
      void endWithPosition();
      options().onKidsStop?.(stopCode);
      return;
    }
    void notTaken(error, positionSec, options());
    if (isUnanswered) options().onBeatUnanswered?.();
  }

  async function beat() {
    if (hasEnded) return;
    const { positionSec, local } = progressNow();
    beats += 1;
    const number = beats;
    note(local);
    try {
      await api.heartbeat(sessionId, positionSec);
    } catch (error) {
      if (!hasEnded) beatFailed(error, positionSec);
      return;
    }
    // A session that has ended has saved its final position, which is newer.
    if (hasEnded) return;
    // Nor does this response confirm a newer position, which may yet be lost on its way.
    if (number === beats) void taken(positionSec, options());
    options().onBeatAccepted?.();
  }

  const beatNow = () => void beat();
  const cancelBeats = timers.every(periodMs, beatNow);
  const cancelNotes = timers.every(SAVED_WITHIN_MS, () => note(options().local));
  const unregister = live.registerLiveSession(sessionId, beatNow, endWithPosition);

  return {
    beatNow,
    appState(state) {
      if (state !== "background" || hasEnded) return;
      void endWithPosition();
      options().onBackground?.();
    },
    dispose: () => void endWithPosition(),
  };
}

/** Keeps the progress of a stream that the service knows nothing of. */
export function createDeviceSession(
  { timers, kidsStop }: Pick<SessionServices, "timers" | "kidsStop">,
  periodMs: number,
  options: () => StreamSessionOptions,
): RunningSession {
  let hasStopped = false;
  let savedSec: number | undefined;
  const save = () => {
    const { local } = options();
    const sec = positionParam(local?.position());
    // Whoever has paused here may have watched on elsewhere since: the same place again would count as a newer one.
    if (!hasStopped && sec !== savedSec && saveLocal(local)) savedSec = sec;
  };
  const cancelTimers = [
    timers.every(Math.min(periodMs, SAVED_WITHIN_MS), save),
    timers.every(KIDS_CHECK_MS, () => {
      const stopCode = hasStopped ? null : kidsStop();
      if (!stopCode) return;
      stop();
      options().onKidsStop?.(stopCode);
    }),
  ];

  function stop() {
    save();
    for (const cancel of cancelTimers) cancel();
    hasStopped = true;
  }

  return {
    beatNow: save,
    appState(state) {
      if (state !== "background" || hasStopped) return;
      stop();
      options().onBackground?.();
    },
    dispose: stop,
  };
}
