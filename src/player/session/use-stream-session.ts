import { useEffect, useRef } from "react";
import { heartbeatMs } from "vyx-common/models/playback";
import { useLatest } from "vyx-common/react";
import { createLifecycle } from "../../platform/lifecycle";
import { createLocalSession, createStreamSession } from "./sessions";
import type { RunningSession, StreamSessionOptions } from "./stream-session";

/** What a session needs of a response. */
export interface SessionFields {
  sessionId: string;
  heartbeatSec: number;
}

/**
 * Keeps a session for what plays, for as long as the screen is there. Returns a function, always the same, that sends
 * the position at once.
 */
export function useStreamSession(
  descriptor: SessionFields | null | undefined,
  onElsewhere: () => void,
  options: StreamSessionOptions = {},
): () => void {
  const latest = useLatest({ onElsewhere, options });

  const running = useRef<RunningSession>(undefined);
  const beatNow = useRef(() => running.current?.beatNow()).current;
  const sessionId = descriptor?.sessionId;
  const periodMs = heartbeatMs(descriptor?.heartbeatSec);

  useEffect(() => {
    if (sessionId === undefined) return;
    const optionsNow = () => latest.current.options;
    const session = sessionId
      ? createStreamSession(sessionId, periodMs, () => latest.current.onElsewhere(), optionsNow)
      : createLocalSession(periodMs, optionsNow);
    running.current = session;
    const stopFollowing = createLifecycle().subscribe(session.appState);
    return () => {
      stopFollowing();
      running.current = undefined;
      session.dispose();
    };
  }, [sessionId, periodMs]);

  return beatNow;
}
