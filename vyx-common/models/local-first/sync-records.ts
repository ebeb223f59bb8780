import { flag, list, moment, number, oneOf, orElse, record, text, type ValueOf } from "../values";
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

/** Result of an accepted change. For an unknown key, the change never arrived. */
export const syncResultRule = record(
  { key: text, outcome: oneOf(["applied", "conflict", "unknown"]) },
  {
    /** The version that the change gave its target. */
    version: number,
  },
);
export interface SyncResult extends ValueOf<typeof syncResultRule> {}

const LONG_AGO = new Date(0).toISOString();

/**
 * Server state of one target. One that is off, or has no progress, has no entry: whatever else can't be read of an
 * entry, the target is on.
 */
const syncStateEntry = record(
  {
    /** A kind of mark, "progress", or a newer one. */
    kind: text,
    itemId: text,
  },
  {
    version: orElse(number, 0),
    at: orElse(moment, LONG_AGO),
    positionSec: number,
    durationSec: number,
    titleId: text,
    creditsStartSec: number,
    finished: flag,
  },
);
export interface SyncStateEntry extends ValueOf<typeof syncStateEntry> {}

/** The complete state: whatever is missing was removed by another device. */
export const syncStateRule = record({ items: list(syncStateEntry) });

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
