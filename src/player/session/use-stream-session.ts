import { useEffect, useRef } from "react";
import { useLatest } from "vyx-common/react";
import { createLifecycle } from "../../platform/lifecycle";
import type { SessionFields } from "./late-session";
import { createPlaybackSession } from "./sessions";
import type { RunningSession, StreamSessionOptions } from "./stream-session";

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
  const { sessionId, heartbeatSec = 0 } = descriptor ?? {};

  useEffect(() => {
    if (sessionId === undefined) return;
    const session = createPlaybackSession(
      { sessionId, heartbeatSec },
      () => latest.current.onElsewhere(),
      () => latest.current.options,
    );
    running.current = session;
    const stopFollowing = createLifecycle().subscribe(session.appState);
    return () => {
      stopFollowing();
      running.current = undefined;
      session.dispose();
    };
  }, [sessionId, heartbeatSec]);

  return beatNow;
}
