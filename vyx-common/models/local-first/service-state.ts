import { entryOf } from "../values";
import { isGuestsPosition } from "./guest-merge";
import { notePosition, type OwnerData } from "./local-changes";
import {
  isEarlier,
  isGuestAhead,
  type LocalModel,
  type Mark,
  type MarkKind,
  markOf,
  type Progress,
  positionFields,
  progressOf,
  type Target,
  withMark,
  withProgress,
  withVersion,
} from "./local-model";
import { type Enqueue, isSameTarget, type Outbox, type OutboxItem } from "./outbox";
import type { SyncResult, SyncStateEntry } from "./sync-records";

export type Decision =
  { action: "resend"; baseVersion: number } | { action: "take-server"; server: SyncStateEntry | undefined };

/** The newest version that is known of a target which the service has. It may check versions and tell none. */
const versionOf = (entry: SyncStateEntry, old: Mark | Progress | undefined) =>
  entry.version || (old?.version ?? 0);

const serverMark = (entry: SyncStateEntry, old: Mark | undefined): Mark => ({
  in: true,
  version: versionOf(entry, old),
  at: entry.at,
  ...(old?.card && { card: old.card }),
});

const serverProgress = (entry: SyncStateEntry, old: Progress | undefined): Progress => ({
  version: versionOf(entry, old),
  at: entry.at,
  ...positionFields(entry),
  ...(entry.finished !== undefined && { finished: entry.finished }),
});

function withServerEntry(
  model: LocalModel,
  { kind, itemId }: Target,
  entry: SyncStateEntry | undefined,
): LocalModel {
  if (kind === "progress") {
    return withProgress(model, itemId, entry && serverProgress(entry, progressOf(model, itemId)));
  }
  const old = markOf(model, kind, itemId);
  if (entry) return withMark(model, kind, itemId, serverMark(entry, old));
  return old ? withMark(model, kind, itemId, { in: false, version: 0, at: old.at }) : model;
}

export function takeAccepted(data: OwnerData, keys: ReadonlySet<string>): OwnerData {
  const items = data.outbox.items.map((item) =>
    item.state === "queued" && keys.has(item.key) ? { ...item, state: "accepted" as const } : item,
  );
  return { ...data, outbox: { ...data.outbox, items } };
}

function settleApplied({ model, outbox }: OwnerData, applied: OutboxItem, version: number): OwnerData {
  // Resending an earlier change of the target after this one would undo it.
  const isOver = (item: OutboxItem, place: number) =>
    isSameTarget(item, applied) && place <= outbox.items.indexOf(applied);
  // Later changes were made on top of this one.
  const rebased = (item: OutboxItem): OutboxItem =>
    item.state === "queued" && isSameTarget(item, applied) && item.baseVersion === applied.baseVersion
      ? { ...item, baseVersion: version }
      : item;
  const items = outbox.items.filter((item, place) => !isOver(item, place)).map(rebased);
  return { model: withVersion(model, applied, version), outbox: { ...outbox, items } };
}

/** Returns the same record when no change waits for this result. */
export function takeResult(data: OwnerData, { key, outcome, version }: SyncResult): OwnerData {
  const { outbox } = data;
  const accepted = outbox.items.find((item) => item.key === key && item.state === "accepted");
  if (!accepted) return data;
  if (outcome === "applied") return settleApplied(data, accepted, version ?? accepted.baseVersion);
  if (outcome !== "conflict" && outcome !== "unknown") return data;
  const state: OutboxItem["state"] = outcome === "conflict" ? "conflict" : "queued";
  const items = outbox.items.map((item) => (item === accepted ? { ...item, state } : item));
  return { ...data, outbox: { ...outbox, items } };
}

/** For a position the later one wins, if it isn't a guest's. A mark is sent again unless the service agrees already. */
export function reapply(item: OutboxItem, server: SyncStateEntry | undefined): Decision {
  const resend: Decision = { action: "resend", baseVersion: server?.version ?? 0 };
  const takeServer: Decision = { action: "take-server", server };
  if (item.kind === "progress" && server) {
    const isNewest = item.fromGuest ? isGuestAhead(item, server) : isEarlier(server.at, item.at);
    return isNewest ? resend : takeServer;
  }
  const isWanted = item.op !== "remove";
  return isWanted === (server !== undefined) ? takeServer : resend;
}

/** The refused changes that can be settled: those whose target has no later one with its result still to be read. */
export const settleable = ({ items }: Outbox): OutboxItem[] =>
  items.filter(
    (refused) =>
      refused.state === "conflict" &&
      !items.some((item) => item.state === "accepted" && isSameTarget(item, refused)),
  );

/** The newest version that is known of a target, unless the service has just refused it. */
function unrefusedVersion(
  model: LocalModel,
  changes: readonly OutboxItem[],
  { kind, itemId }: Target,
): number {
  const version = entryOf<Mark | Progress>(model[kind], itemId)?.version ?? 0;
  return changes.some((item) => item.state === "conflict" && item.baseVersion === version) ? 0 : version;
}

/** The service has the target and refuses to change it, but tells no version to change it by. */
const isVain = ({ state, baseVersion }: OutboxItem, server: SyncStateEntry | undefined): boolean =>
  state === "conflict" && baseVersion === 0 && server?.version === 0;

/** Settles every target with a refused change, and counts those that are sent again. */
export function settleConflicts(data: OwnerData, entries: readonly SyncStateEntry[], enqueue: Enqueue) {
  let { model, outbox } = data;
  let resent = 0;
  for (const refused of settleable(data.outbox)) {
    // One that shared its target with an earlier one is settled already.
    if (!outbox.items.includes(refused)) continue;
    const group = outbox.items.filter((item) => isSameTarget(item, refused));
    const newest = group.reduce((newest, item) => (isEarlier(item.at, newest.at) ? newest : item));
    const entry = entries.find((entry) => isSameTarget(entry, refused));
    // The service may tell versions with its results alone.
    const version = Math.max(entry?.version ?? 0, unrefusedVersion(model, group, refused));
    const server = entry && { ...entry, version };
    const decision = reapply(newest, server);

    outbox = { ...outbox, items: outbox.items.filter((item) => !group.includes(item)) };
    if (decision.action === "take-server" || isVain(newest, server)) {
      const isLaterPlace = decision.action === "resend" && newest.op === "set";
      model = isLaterPlace
        ? notePosition({ model, outbox }, refused.itemId, positionFields(newest), newest.at).model
        : withServerEntry(model, refused, server);
      continue;
    }
    const { baseVersion } = decision;
    if (newest.state === "queued") {
      outbox = { ...outbox, items: [...outbox.items, { ...newest, baseVersion }] };
    } else {
      const { key, state, fromGuest, ...change } = newest;
      outbox = enqueue(outbox, { ...change, baseVersion });
    }
    model = withVersion(model, refused, baseVersion);
    resent += 1;
  }
  return { data: { model, outbox }, resent };
}

/** Applies the service's state, except to targets with changes in the outbox. The later position counts. */
export function takeState(data: OwnerData, entries: readonly SyncStateEntry[]): OwnerData {
  const { model, outbox } = data;
  function taken<Held extends Mark | Progress>(
    kind: MarkKind | "progress",
    held: Readonly<Record<string, Held>>,
    fromServer: (entry: SyncStateEntry, old: Held | undefined) => Held,
  ): Record<string, Held> {
    const known = entries.filter((entry) => entry.kind === kind);
    const atService = new Map(known.map((entry) => [entry.itemId, entry]));
    function isOutdated(itemId: string, entry: Held): boolean {
      const known = kind === "progress" ? atService.get(itemId) : undefined;
      if (!known) return false;
      return isGuestsPosition(data, itemId) ? !isGuestAhead(entry, known) : isEarlier(entry.at, known.at);
    }
    const pending = new Set(outbox.items.filter((item) => item.kind === kind).map(({ itemId }) => itemId));
    return Object.fromEntries([
      ...known.map((entry) => [entry.itemId, fromServer(entry, entryOf(held, entry.itemId))]),
      ...Object.entries(held)
        .filter(([itemId, entry]) => pending.has(itemId) || "isUnconfirmed" in entry)
        .filter(([itemId, entry]) => !isOutdated(itemId, entry))
        .map(([itemId, entry]) => {
          const known = atService.get(itemId);
          return [itemId, { ...entry, version: known ? versionOf(known, entry) : 0 }];
        }),
    ]);
  }
  return {
    model: {
      myList: taken("myList", model.myList, serverMark),
      favourite: taken("favourite", model.favourite, serverMark),
      like: taken("like", model.like, serverMark),
      progress: taken("progress", model.progress, serverProgress),
    },
    outbox,
  };
}
