import { randomUUID } from "node:crypto";
import { type Answer, noContent, notFound, refuse } from "../http/answer";
import type { Service } from "../service";
import type { PlaybackSession, Profile } from "../state/records";
import type { Caller } from "../state/sessions";
import { setPosition } from "../state/sync";
import { addWatched, kidsStop } from "../state/watch-time";

/** A device that has been silent for longer no longer counts as watching. */
const SILENT_AFTER_BEATS = 3;
const KEPT_SESSIONS = 500;

export interface Watching {
  itemId: string;
  titleId: string;
  name: string;
  /** Absent for what has no position to return to. */
  durationSec?: number;
  creditsStartSec?: number;
}

export function createPlaybackSessions({ store, conditions, now }: Service) {
  const sessionOf = (id: string) => store.data.playback.find((session) => session.id === id);

  const isWatching = (session: PlaybackSession) =>
    !session.ended &&
    now() - session.lastBeatAt < SILENT_AFTER_BEATS * conditions.current.heartbeatSec * 1000;

  function profileOf(session: PlaybackSession): Profile | undefined {
    const account = store.data.accounts.find(({ id }) => id === session.accountId);
    return account?.profiles.find(({ id }) => id === session.profileId);
  }

  /** A late report must not undo what was watched elsewhere since. */
  function savePosition(session: PlaybackSession, positionSec: number) {
    const profile = profileOf(session);
    const { itemId, titleId, durationSec, creditsStartSec } = session;
    if (!profile || durationSec === undefined) return;
    const saved = profile.progress[itemId];
    if (saved && Date.parse(saved.at) > session.lastBeatAt) return;
    const position = { positionSec, durationSec, titleId, ...(creditsStartSec ? { creditsStartSec } : {}) };
    // What comes late from a device that had given way is no newer than what the other one will report.
    const at = session.ended ? session.lastBeatAt : now();
    setPosition(profile, itemId, position, new Date(at).toISOString());
  }

  function countWatched(session: PlaybackSession) {
    const profile = profileOf(session);
    const longestSec = SILENT_AFTER_BEATS * conditions.current.heartbeatSec;
    const seconds = Math.round((now() - session.lastBeatAt) / 1000);
    if (profile?.kind === "kids") addWatched(profile, Math.min(seconds, longestSec), now());
  }

  return {
    /** Why the caller may not start to watch; null when it may. */
    refusal(caller: Caller): Answer | null {
      if (caller.kind !== "signed-in") return null;
      const stop = caller.profile && kidsStop(caller.profile, now());
      if (stop) return refuse(403, stop);
      const others = store.data.playback.filter(
        (session) =>
          session.accountId === caller.account.id &&
          session.deviceId !== caller.session.id &&
          isWatching(session),
      );
      if (others.length < caller.account.plan.maxStreams) return null;
      return refuse(409, "STREAM_LIMIT", { sessions: others.map(({ id, name }) => ({ id, name })) });
    },

    /** Where a profile goes on with a title, its other devices stop. */
    open(caller: Caller, watching: Watching): string {
      const id = `ply_${randomUUID()}`;
      const signedIn = caller.kind === "signed-in" ? caller : null;
      const profileId = signedIn?.profile?.id ?? null;
      for (const other of watching.durationSec === undefined || !profileId ? [] : store.data.playback) {
        const isSame = other.profileId === profileId && other.itemId === watching.itemId;
        if (isSame && other.deviceId !== signedIn?.session.id) other.ended = true;
      }
      const session: PlaybackSession = {
        id,
        accountId: signedIn?.account.id ?? null,
        profileId,
        deviceId: signedIn?.session.id ?? null,
        ...watching,
        lastBeatAt: now(),
        ended: false,
      };
      store.data.playback = [...store.data.playback, session].slice(-KEPT_SESSIONS);
      return id;
    },

    beat(id: string, positionSec: number | undefined): Answer {
      const session = sessionOf(id);
      if (!session) return notFound();
      if (session.ended) return refuse(410, "SESSION_ENDED");
      countWatched(session);
      if (positionSec !== undefined) savePosition(session, positionSec);
      session.lastBeatAt = now();
      const profile = profileOf(session);
      const stop = profile && kidsStop(profile, now());
      return stop ? refuse(403, stop) : noContent();
    },

    stop(id: string, positionSec: number | undefined): Answer {
      const session = sessionOf(id);
      if (!session) return notFound();
      if (!session.ended) countWatched(session);
      if (positionSec !== undefined) savePosition(session, positionSec);
      store.data.playback = store.data.playback.filter((other) => other !== session);
      return noContent();
    },
  };
}
