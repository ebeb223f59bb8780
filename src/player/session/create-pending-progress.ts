import { progressSaved } from "vyx-common/models/playback";
import type { StoragePort, Unsubscribe } from "vyx-common/models/ports";
import { createQueue } from "vyx-common/models/values";
import { worthKeeping } from "./worth-keeping";

export const PENDING_PROGRESS_KEY = "player.pendingProgress";

/** The last position of a session, still to be sent. */
export interface PendingProgressEntry {
  sessionId: string;
  positionSec: number;
  titleId?: string;
  at: string;
}

export interface PendingProgressOptions {
  storage(): StoragePort;
  stopSession(sessionId: string, positionSec: number): Promise<unknown>;
  onBackOnline(listener: () => void): Unsubscribe;
  /** Sends the position of a session that still runs. Undefined when there is none. */
  liveBeat(sessionId: string): (() => void) | undefined;
  now(): number;
}

function isEntry(value: unknown): value is PendingProgressEntry {
  const { sessionId, positionSec } = (value ?? {}) as Partial<PendingProgressEntry>;
  return typeof sessionId === "string" && Number.isInteger(positionSec);
}

function entriesOf(text: string | null): PendingProgressEntry[] {
  const stored: unknown = JSON.parse(text || "[]");
  return Array.isArray(stored) ? stored.filter(isEntry) : [];
}

/** Keeps positions over restarts until the service has taken them. */
export function createPendingProgress(options: PendingProgressOptions) {
  const { storage, stopSession, onBackOnline, liveBeat, now } = options;
  let flushing: Promise<void> | undefined;
  let stopFollowing: Unsubscribe = () => {};

  /** Reading and writing must never overlap, or one of two positions would be lost. */
  const inTurn = createQueue();

  async function read(): Promise<PendingProgressEntry[]> {
    try {
      return entriesOf(await storage().get(PENDING_PROGRESS_KEY));
    } catch {
      return [];
    }
  }

  async function write(entries: readonly PendingProgressEntry[]) {
    try {
      if (entries.length > 0) await storage().set(PENDING_PROGRESS_KEY, JSON.stringify(entries));
      else await storage().remove(PENDING_PROGRESS_KEY);
    } catch {
      // The next start of the title goes back a little.
    }
  }

  const pendingPositions = () => inTurn(read);

  const keepPosition = (sessionId: string, positionSec: number, titleId?: string, at = new Date(now())) =>
    inTurn(async () => {
      const others = (await read()).filter((entry) => entry.sessionId !== sessionId);
      const entry = { sessionId, positionSec, ...(titleId && { titleId }), at: at.toISOString() };
      await write([...others, entry]);
    });

  const forgetPosition = (sessionId: string) =>
    inTurn(async () => {
      const entries = await read();
      const others = entries.filter((entry) => entry.sessionId !== sessionId);
      if (others.length < entries.length) await write(others);
    });

  /** True when the service took the position. */
  async function deliver({ sessionId, positionSec }: PendingProgressEntry): Promise<boolean> {
    const beat = liveBeat(sessionId);
    if (beat) {
      beat();
      return false;
    }
    try {
      await stopSession(sessionId, positionSec);
    } catch (error) {
      if (!worthKeeping(error)) await forgetPosition(sessionId);
      return false;
    }
    await forgetPosition(sessionId);
    return true;
  }

  async function deliverAll() {
    let delivered = false;
    for (const entry of await pendingPositions()) delivered = (await deliver(entry)) || delivered;
    if (delivered) progressSaved();
  }

  function flushPending(): Promise<void> {
    flushing ??= deliverAll().finally(() => {
      flushing = undefined;
    });
    return flushing;
  }

  /** Delivers what is left from earlier runs, now and whenever the service is back. */
  function initPendingProgress() {
    const flush = () => void flushPending().catch(() => {});
    stopFollowing();
    stopFollowing = onBackOnline(flush);
    flush();
  }

  return { keepPosition, forgetPosition, pendingPositions, flushPending, initPendingProgress };
}

export type PendingProgress = ReturnType<typeof createPendingProgress>;
