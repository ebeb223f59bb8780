import type { OwnerData } from "./local-changes";
import { GUEST } from "./local-model";
import { appendChange, type Enqueue } from "./outbox";
import type { StoredOwners } from "./stored-owners";

/** The time for which somebody owns the store. Once its signal fires, nothing more is sent or taken for them. */
export interface OwnerSession {
  readonly owner: string;
  readonly signal: AbortSignal;
  end(): void;
  data(): OwnerData;
  hold(data: OwnerData): void;
  /** A guest's changes aren't queued: they wait for the profile that takes them over. */
  readonly enqueue: Enqueue;
  /** Keys in the request that is under way. */
  readonly inFlight: Set<string>;
  /** Keys that the service may have seen, also in an earlier run. */
  readonly sent: Set<string>;
  /** Incremented whenever server state is applied. */
  revision: number;
  /** How often the service's whole state has been read for this owner. */
  reads: number;
}

interface OwnerSessionOptions {
  owner: string;
  owners: StoredOwners;
  maxItems: number;
  newKey: () => string;
  changed: () => void;
}

export function createOwnerSession({
  owner,
  owners,
  maxItems,
  newKey,
  changed,
}: OwnerSessionOptions): OwnerSession {
  const controller = new AbortController();
  const inFlight = new Set<string>();
  const sent = new Set(owners.data(owner).outbox.items.map(({ key }) => key));
  return {
    owner,
    signal: controller.signal,
    end: () => controller.abort(),
    data: () => owners.data(owner),
    hold(data) {
      if (data === owners.data(owner)) return;
      owners.hold(owner, data);
      changed();
    },
    enqueue(outbox, change) {
      if (owner === GUEST) return { ...outbox, guestMerge: true };
      const item = { ...change, key: newKey(), state: "queued" as const };
      return { ...outbox, items: appendChange(outbox.items, item, { cap: maxItems, inFlight, sent }) };
    },
    inFlight,
    sent,
    revision: 0,
    reads: 0,
  };
}
