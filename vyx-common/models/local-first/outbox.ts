import type { MarkKind, Position } from "./local-model";

export type ChangeKind = MarkKind | "progress";

export interface OutboxItem extends Partial<Position> {
  /** The change's identity at the service, where the same key counts once. */
  key: string;
  kind: ChangeKind;
  op: "add" | "remove" | "set";
  itemId: string;
  baseVersion: number;
  at: string;
  /** Waiting to be sent, taken by the service with its result still to be read, or refused for a newer version. */
  state: "queued" | "accepted" | "conflict";
  fromGuest?: true;
}

export interface Outbox {
  v: 1;
  items: readonly OutboxItem[];
  /** Changes of the guest are waiting to be accepted. */
  guestMerge?: true;
}
