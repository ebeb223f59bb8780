import { heartbeatMs } from "vyx-common/models/playback";
import type { Unsubscribe } from "vyx-common/models/ports";
import type { SessionFields } from "./late-session";
import type { RunningSession, StreamSessionOptions, WantedSession } from "./stream-session";

export interface PlaybackSessionServices {
  createStreamSession(
    sessionId: string,
    periodMs: number,
    onElsewhere: () => void,
    options: () => StreamSessionOptions,
  ): RunningSession;
  createLocalSession(periodMs: number, options: () => StreamSessionOptions): RunningSession;
  /** Returns a function that cancels it. */
  startLate(wanted: WantedSession, onStarted: (session: SessionFields) => void): Unsubscribe;
}

/** Keeps a session for what plays. While the service should have one but hasn't, the device keeps the viewer's place. */
export function createPlaybackSession(
  { createStreamSession, createLocalSession, startLate }: PlaybackSessionServices,
  first: SessionFields,
  onElsewhere: () => void,
  options: () => StreamSessionOptions,
): RunningSession {
  let giveUp: Unsubscribe = () => {};
  let running = first.sessionId ? atService(first) : onDevice();

  function atService({ sessionId, heartbeatSec }: SessionFields): RunningSession {
    return createStreamSession(sessionId, heartbeatMs(heartbeatSec), onElsewhere, () => ({
      ...options(),
      onForgotten: options().wanted && goOnHere,
    }));
  }

  function onDevice(): RunningSession {
    const { wanted } = options();
    if (wanted) giveUp = startLate(wanted, replace);
    return createLocalSession(heartbeatMs(first.heartbeatSec), options);
  }

  /** Sends no heartbeat at once: a service that forgets every session would start one after another. */
  function replace(session: SessionFields) {
    running.dispose();
    running = atService(session);
  }

  function goOnHere() {
    running = onDevice();
    running.beatNow();
  }

  return {
    beatNow: () => running.beatNow(),
    appState(state) {
      if (state === "background") giveUp();
      running.appState(state);
    },
    dispose() {
      giveUp();
      running.dispose();
    },
  };
}
