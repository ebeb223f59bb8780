import type { AvailabilityModel } from "vyx-common/models/availability";
import { PLAYBACK_CAPABILITY, refusalOf } from "vyx-common/models/playback";
import type { Timers, Unsubscribe } from "vyx-common/models/ports";
import { retryDelayMs } from "vyx-common/models/session";

/** Fields of a response that a session needs. */
export interface SessionFields {
  sessionId: string;
  heartbeatSec: number;
}

/** The picture that a session is for. */
export interface Picture {
  isPlaying(): boolean;
  /** It has begun, and then been paused. */
  isPaused(): boolean;
  subscribe(listener: () => void): Unsubscribe;
}

export interface LateSessionOptions<Started extends SessionFields> {
  picture: Picture;
  timers: Pick<Timers, "after">;
  availability: Pick<AvailabilityModel, "featureState" | "beforeAction" | "subscribe">;
  start(): Promise<Started>;
  /** Stops a session that nobody waits for any more. */
  stopLate(sessionId: string): void;
  onStarted(session: Started): void;
  /** The service won't let the viewer watch. */
  onRefused(error: unknown): void;
  /** Called in place of `start` when the picture goes on after a pause. */
  onResumed?(): void;
}

/**
 * Starts a session for what plays without one, as soon as the service responds. It waits while the picture is paused: a
 * session here would end the one on another screen. Returns a function that gives up.
 */
export function startLateSession<Started extends SessionFields>(
  options: LateSessionOptions<Started>,
): Unsubscribe {
  const { picture, timers, availability, start, stopLate, onStarted, onRefused, onResumed } = options;
  let state: "waiting" | "requesting" | "over" = "waiting";
  let failures = 0;
  let cancelRetry: Unsubscribe = () => {};

  const canStart = () => availability.featureState(PLAYBACK_CAPABILITY).state === "available";

  function retryLater() {
    cancelRetry = timers.after(retryDelayMs(failures), proceed);
    failures += 1;
  }

  function proceed() {
    if (state !== "waiting") return;
    cancelRetry();
    if (canStart()) {
      if (picture.isPlaying()) void request();
      return;
    }
    // In a player, nothing else checks whether the service is back.
    availability.beforeAction(PLAYBACK_CAPABILITY);
    retryLater();
  }

  async function request() {
    state = "requesting";
    let session: Started;
    try {
      session = await start();
    } catch (error) {
      if (!isOver()) failed(error);
      return;
    }
    if (isOver()) {
      stopLate(session.sessionId);
      return;
    }
    giveUp();
    onStarted(session);
  }

  function failed(error: unknown) {
    if (refusalOf(error).kind === "refused") {
      giveUp();
      onRefused(error);
      return;
    }
    state = "waiting";
    retryLater();
  }

  function resumed() {
    if (!onResumed || state !== "waiting" || !canStart()) return;
    giveUp();
    onResumed();
  }

  const isOver = () => state === "over";

  /** Calls `then` each time that a condition begins to hold. */
  function when(holds: () => boolean, then: () => void) {
    let held = holds();
    return () => {
      const before = held;
      held = holds();
      if (held && !before) then();
    };
  }

  const stopFollowing = [
    availability.subscribe(when(canStart, proceed)),
    picture.subscribe(when(() => !picture.isPaused(), resumed)),
    picture.subscribe(when(picture.isPlaying, proceed)),
  ];

  function giveUp() {
    state = "over";
    cancelRetry();
    for (const stop of stopFollowing) stop();
  }

  proceed();
  return giveUp;
}
