import type { MarkKind, Position } from "./local-model";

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
