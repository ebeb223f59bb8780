import type { StoragePort } from "../ports";
import { isRecord, type JsonRecord } from "../values";
import { keptFor, withoutLeftTo } from "./guest-merge";
import { type OwnerData, withoutApplied } from "./local-changes";
import { emptyModel, GUEST, type LocalModel, SET_KINDS } from "./local-model";
import { isEmptyModel } from "./model-entries";
import { type ChangeKind, emptyOutbox, type Outbox, type OutboxItem } from "./outbox";

const KINDS: readonly unknown[] = [...SET_KINDS, "progress"] satisfies ChangeKind[];
const OPS: readonly unknown[] = ["add", "remove", "set"] satisfies OutboxItem["op"][];
const STATES: readonly unknown[] = ["queued", "accepted", "conflict"] satisfies OutboxItem["state"][];

export const modelStorageKey = (owner: string): string => `local-first.${owner}.model`;
export const outboxStorageKey = (owner: string): string => `local-first.${owner}.outbox`;

function recordIn(text: string | null): JsonRecord {
  try {
    const value: unknown = JSON.parse(text ?? "");
    return isRecord(value) ? value : {};
  } catch {
    return {};
  }
}

const isItem = (value: unknown): value is OutboxItem =>
  isRecord(value) &&
  [value.key, value.itemId, value.at].every((text) => typeof text === "string") &&
  typeof value.baseVersion === "number" &&
  KINDS.includes(value.kind) &&
  OPS.includes(value.op) &&
  STATES.includes(value.state);

const outboxIn = ({ items, guestMerge }: JsonRecord): Outbox => ({
  v: 1,
  items: Array.isArray(items) ? items.filter(isItem) : [],
  ...(guestMerge ? { guestMerge: true } : {}),
});

function modelIn(record: JsonRecord): LocalModel {
  function entriesOf(kind: ChangeKind) {
    const entries = record[kind];
    return isRecord(entries)
      ? Object.fromEntries(Object.entries(entries).filter(([, entry]) => isRecord(entry)))
      : {};
  }
  return {
    myList: entriesOf("myList"),
    favourite: entriesOf("favourite"),
    like: entriesOf("like"),
    progress: entriesOf("progress"),
  } as LocalModel;
}

export const loadModel = async (storage: StoragePort, owner: string): Promise<LocalModel> =>
  modelIn(recordIn(await storage.get(modelStorageKey(owner)).catch(() => null)));

export const loadOutbox = async (storage: StoragePort, owner: string): Promise<Outbox> =>
  outboxIn(recordIn(await storage.get(outboxStorageKey(owner)).catch(() => null)));

export const saveOutbox = (storage: StoragePort, owner: string, outbox: Outbox): Promise<void> =>
  storage.set(outboxStorageKey(owner), JSON.stringify(outbox));

async function loadOwner(storage: StoragePort, owner: string): Promise<OwnerData> {
  const record = recordIn(await storage.get(modelStorageKey(owner)));
  const outbox = isRecord(record.outbox)
    ? record.outbox
    : recordIn(await storage.get(outboxStorageKey(owner)));
  return { model: modelIn(record), outbox: outboxIn(outbox) };
}

/**
 * The model's text carries the outbox that belongs to it: a process that ends between the two writes would otherwise
 * keep a mark that is never sent.
 */
async function saveOwner(storage: StoragePort, owner: string, { model, outbox }: OwnerData): Promise<void> {
  await storage.set(modelStorageKey(owner), JSON.stringify({ ...model, outbox }));
  await saveOutbox(storage, owner, outbox);
}

async function removeOwner(storage: StoragePort, owner: string): Promise<void> {
  await storage.remove(modelStorageKey(owner));
  await storage.remove(outboxStorageKey(owner));
}

/** Merges changes made before the stored state was loaded into that state. */
const onTop = (stored: OwnerData, { model, outbox }: OwnerData): OwnerData => ({
  model: {
    myList: { ...stored.model.myList, ...model.myList },
    favourite: { ...stored.model.favourite, ...model.favourite },
    like: { ...stored.model.like, ...model.like },
    progress: { ...stored.model.progress, ...model.progress },
  },
  outbox: { ...stored.outbox, ...outbox, items: [...stored.outbox.items, ...outbox.items] },
});

export interface StoredOwners {
  data(owner: string): OwnerData;
  /** Reads an owner once pending writes are done. If storage doesn't respond, the owner counts as new. */
  load(owner: string): Promise<void>;
  /** Updates memory at once, and storage after earlier writes. */
  hold(owner: string, data: OwnerData): void;
  forgetGuest(): void;
  /** Keeps only what the service has yet to apply, until the owner is loaded again. */
  release(owner: string): void;
  /** Keeps nothing of an owner who no longer exists, nor of what a guest has left them. */
  remove(owner: string): void;
  written(): Promise<void>;
  /** From now on changes are held in memory alone. */
  close(): void;
}

const emptyData = (): OwnerData => ({ model: emptyModel(), outbox: emptyOutbox() });

interface Holding {
  data: OwnerData;
  isRead: boolean;
}

export function createStoredOwners(storage: StoragePort): StoredOwners {
  const holdings = new Map<string, Holding>();
  let queue: Promise<void> = Promise.resolve();
  let closed = false;
  /** Owners whose last state didn't get into the storage. */
  const unsaved = new Set<string>();
  /** What to keep of owners that have left the device. */
  const left = new Map<string, (data: OwnerData) => OwnerData>();

  /** Steps run one after another, and a failing one keeps none back. */
  function enqueue(step: () => Promise<void>): Promise<void> {
    queue = queue.then(step).catch(() => {});
    return queue;
  }

  function holdingOf(owner: string): Holding {
    let holding = holdings.get(owner);
    if (!holding) {
      holding = { data: emptyData(), isRead: false };
      holdings.set(owner, holding);
    }
    return holding;
  }

  async function read(owner: string, holding: Holding) {
    if (holding.isRead) return;
    const stored = await loadOwner(storage, owner);
    holding.data = onTop(stored, holding.data);
    holding.isRead = true;
  }

  async function save(owner: string, data: OwnerData) {
    const wasUnsaved = unsaved.has(owner);
    unsaved.add(owner);
    const isEmpty = data.outbox.items.length === 0 && isEmptyModel(data.model);
    if (left.has(owner) && isEmpty) await removeOwner(storage, owner);
    else await saveOwner(storage, owner, owner === GUEST ? keptFor(unsaved, data) : data);
    unsaved.delete(owner);
    if (wasUnsaved && owner !== GUEST && holdings.has(GUEST)) await save(GUEST, holdingOf(GUEST).data);
  }

  function hold(owner: string, data: OwnerData) {
    const holding = holdingOf(owner);
    const next = left.get(owner)?.(data) ?? data;
    holding.data = next;
    const { isRead } = holding;
    if (closed) return;
    enqueue(async () => {
      // A state that couldn't be read yet is not to be written over.
      await read(owner, holding);
      await save(owner, isRead ? next : holding.data);
    });
  }

  /** Changes an owner's data once it has been read. */
  function change(owner: string, next: (data: OwnerData) => OwnerData) {
    const holding = holdingOf(owner);
    enqueue(async () => {
      await read(owner, holding);
      holding.data = next(holding.data);
      await save(owner, holding.data);
    });
  }

  function leave(owner: string, keep: (data: OwnerData) => OwnerData) {
    left.set(owner, keep);
    // Unless they are back by then.
    change(owner, (data) => left.get(owner)?.(data) ?? data);
  }

  return {
    data: (owner) => holdingOf(owner).data,
    load(owner) {
      left.delete(owner);
      const holding = holdingOf(owner);
      return enqueue(() => read(owner, holding));
    },
    hold,
    forgetGuest() {
      holdings.delete(GUEST);
      enqueue(() => removeOwner(storage, GUEST));
    },
    release: (owner) => leave(owner, withoutApplied),
    remove(owner) {
      leave(owner, emptyData);
      change(GUEST, (guest) => withoutLeftTo(owner, guest));
    },
    written: () => queue,
    close() {
      closed = true;
    },
  };
}
