import type { RemoteConfigPort, StoragePort } from "../ports";
import { isRecord } from "../values";
import type { RemoteConfigSource } from "./remote-config-applier";

export const REMOTE_CONFIG_STORAGE_KEY = "remote-config.last-fetched";

export interface RemoteConfigSnapshot {
  /** By remote parameter name, environment suffix included. */
  readonly values: Readonly<Record<string, string | boolean>>;
  /** Time of the fetch, in ms. */
  readonly fetchedAt: number;
}

export interface StoredRemoteConfig extends RemoteConfigSource {
  /** Reads the last run's snapshot. Never fails. */
  restore(): Promise<void>;
}

export function parseSnapshot(text: string | null | undefined): RemoteConfigSnapshot | null {
  if (!text) return null;
  let parsed: unknown;
  try {
    parsed = JSON.parse(text);
  } catch {
    return null;
  }
  if (!isRecord(parsed) || typeof parsed.fetchedAt !== "number" || !isRecord(parsed.values)) return null;
  const kept = Object.entries(parsed.values).filter(
    (member): member is [string, string | boolean] =>
      typeof member[1] === "string" || typeof member[1] === "boolean",
  );
  return { values: Object.fromEntries(kept), fetchedAt: parsed.fetchedAt };
}

/**
 * Keeps what the port last fetched, and returns it until the port has fetched in this run: that is how a new
 * endpoint reaches the next start.
 */
export function createStoredRemoteConfig(
  port: RemoteConfigPort,
  storage: Pick<StoragePort, "get" | "set">,
  key: string = REMOTE_CONFIG_STORAGE_KEY,
): StoredRemoteConfig {
  let held: RemoteConfigSnapshot | null = null;

  const save = async () => {
    const fetchedAt = port.lastFetched();
    if (fetchedAt === null) return;
    held = { values: port.getAll(), fetchedAt };
    try {
      await storage.set(key, JSON.stringify(held));
    } catch {
      // The next start then begins with what was stored before.
    }
  };
  port.onUpdate(() => void save());

  return {
    async restore() {
      if (port.lastFetched() !== null) return;
      try {
        held = parseSnapshot(await storage.get(key)) ?? held;
      } catch {
        // Without a snapshot the built-in values hold.
      }
    },
    async fetchAndActivate() {
      const fetched = await port.fetchAndActivate();
      if (fetched) await save();
      return fetched;
    },
    onUpdate: (listener) => port.onUpdate(listener),
    getAll: () => (port.lastFetched() === null ? { ...held?.values } : port.getAll()),
    lastFetched: () => port.lastFetched() ?? held?.fetchedAt ?? null,
  };
}
