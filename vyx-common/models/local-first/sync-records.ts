import { type MarkKind, type Position, positionFields } from "./local-model";
import type { OutboxItem } from "./outbox";

/** The keys of one request for results, with their commas, hold at most so many characters. */
export const SYNC_RESULTS_QUERY_MAX = 10_000;

interface ChangeIdentity {
  key: string;
  itemId: string;
  /** The version that the change was made on. */
  baseVersion: number;
  at: string;
}

/** One change as the service takes it. */
export type SyncChange = ChangeIdentity &
  (
    | { kind: MarkKind; op: "add" | "remove" }
    | { kind: "progress"; op: "remove" }
    | ({ kind: "progress"; op: "set" } & Position)
  );

/** What became of an accepted change. A change of an unknown key never arrived. */
export interface SyncResult {
  key: string;
  outcome: "applied" | "conflict" | "unknown";
  /** The version that the change gave its target. */
  version?: number;
}

/** What the service holds of one target. One that is off, or has no progress, has no entry. */
export interface SyncStateEntry extends Partial<Position> {
  kind: MarkKind | "progress";
  itemId: string;
  version: number;
  at: string;
  finished?: boolean;
}

export function toChange(item: OutboxItem): SyncChange {
  const { key, kind, op, itemId, baseVersion, at } = item;
  const identity = { key, itemId, baseVersion, at };
  if (kind !== "progress") return { ...identity, kind, op: op === "remove" ? "remove" : "add" };
  return op === "remove"
    ? { ...identity, kind, op }
    : { ...identity, kind, op: "set", ...positionFields(item) };
}

export function chunkKeys(keys: readonly string[], max = SYNC_RESULTS_QUERY_MAX): string[][] {
  const groups: string[][] = [];
  let length = 0;
  for (const key of keys) {
    const group = groups.at(-1);
    if (group && length + 1 + key.length <= max) {
      group.push(key);
      length += 1 + key.length;
    } else {
      groups.push([key]);
      length = key.length;
    }
  }
  return groups;
}
