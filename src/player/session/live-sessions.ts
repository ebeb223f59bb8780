import type { Unsubscribe } from "vyx-common/models/ports";

interface LiveSession {
  beat(): void;
  /** Ends the session with the viewer's current position. */
  stop?(): Promise<void>;
}

/** Knows which sessions play right now, and which have been stopped. */
export function createLiveSessions() {
  const playing = new Map<string, LiveSession>();
  const over = new Set<string>();

  return {
    registerLiveSession(sessionId: string, beat: () => void, stop?: () => Promise<void>): Unsubscribe {
      const session = { beat, stop };
      playing.set(sessionId, session);
      over.delete(sessionId);
      return () => {
        if (playing.get(sessionId) !== session) return;
        playing.delete(sessionId);
        over.add(sessionId);
      };
    },
    liveBeat: (sessionId: string) => playing.get(sessionId)?.beat,
    /** Ends a session once; while it plays, together with its position. */
    async endSession(sessionId: string, stop: (sessionId: string) => Promise<unknown>): Promise<void> {
      const session = playing.get(sessionId);
      if (session?.stop) await session.stop();
      else if (sessionId && !over.has(sessionId)) await stop(sessionId);
    },
  };
}

export type LiveSessions = ReturnType<typeof createLiveSessions>;
