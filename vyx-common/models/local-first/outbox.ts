import { isEarlier, type MarkKind, type Position, type Target } from "./local-model";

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
  /** A profile's: changes that came from the guest wait to be sent. The guest's own: a profile has yet to take them. */
  guestMerge?: true;
}

/** A change before it has a key and a place in the queue. */
export type NewChange = Omit<OutboxItem, "key" | "state">;

export type Enqueue = (outbox: Outbox, change: NewChange) => Outbox;

export interface QueueRules {
  /** Positions beyond it are dropped, the oldest first. Marks never are. */
  cap: number;
  /** Keys in the request that is under way: these changes stay as they are. */
  inFlight?: ReadonlySet<string>;
  /** Keys that the service may have seen. */
  sent?: ReadonlySet<string>;
}

const NO_KEYS: ReadonlySet<string> = new Set();

export const emptyOutbox = (): Outbox => ({ v: 1, items: [] });

/** The service may know more kinds of targets. */
export const isSameTarget = (one: { kind: string; itemId: string }, other: Target): boolean =>
  one.kind === other.kind && one.itemId === other.itemId;

export function holdToCap(
  items: readonly OutboxItem[],
  cap: number,
  inFlight: ReadonlySet<string> = NO_KEYS,
): readonly OutboxItem[] {
  let held = items;
  while (held.length > Math.max(0, cap)) {
    const positions = held.filter(
      ({ kind, state, key }) => kind === "progress" && state === "queued" && !inFlight.has(key),
    );
    if (positions.length === 0) break;
    const oldest = positions.reduce((oldest, item) => (isEarlier(item.at, oldest.at) ? item : oldest));
    held = held.filter((item) => item !== oldest);
  }
  return held;
}

/** Queues a change, joined with the newest one of its target that still waits. */
export function appendChange(
  items: readonly OutboxItem[],
  change: OutboxItem,
  { cap, inFlight = NO_KEYS, sent = NO_KEYS }: QueueRules,
): readonly OutboxItem[] {
  const waiting = items
    .filter((item) => item.state === "queued" && !inFlight.has(item.key) && isSameTarget(item, change))
    .at(-1);
  const others = items.filter((item) => item !== waiting);

  function joined(): readonly OutboxItem[] {
    if (!waiting || change.kind === "progress") return [...others, change];
    if (waiting.op === change.op) {
      return items.map((item) => (item === waiting ? { ...item, at: change.at } : item));
    }
    // The service may have it, from here or from before a guest signed in: only the opposite undoes it.
    return sent.has(waiting.key) || waiting.fromGuest ? [...items, change] : others;
  }
  return holdToCap(joined(), cap, inFlight);
}
