import type { TitleItem, TitlePage } from "../content";
import {
  type LocalModel,
  type MarkKind,
  markOf,
  type Position,
  type Progress,
  positionFields,
  progressOf,
  SET_KINDS,
  withMark,
  withProgress,
} from "./local-model";
import { type Choice, onlyEntries } from "./model-entries";
import { type Enqueue, isSameTarget, type Outbox } from "./outbox";

/** All data of one owner. */
export interface OwnerData {
  model: LocalModel;
  outbox: Outbox;
}

/** The marks of a title as the service shows them on its page. */
export type TitleMarks = Pick<TitlePage, "id" | "versions" | "inMyList" | "favourite" | "liked">;

/** What the service has yet to apply: it may have received a change and refuse it later. */
export function withoutApplied({ model, outbox }: OwnerData): OwnerData {
  const isPending: Choice = (held, itemId, kind) =>
    "isUnconfirmed" in held || outbox.items.some((item) => isSameTarget(item, { kind, itemId }));
  return { model: onlyEntries(model, isPending), outbox };
}

interface MarkChange {
  kind: MarkKind;
  itemId: string;
  isIn: boolean;
  card?: TitleItem;
}

/** When a change is made, and how it is queued for the service. */
export interface Moment {
  at: string;
  enqueue: Enqueue;
}

// Each of these returns the same record when nothing changes.

export function changeMark(data: OwnerData, change: MarkChange, { at, enqueue }: Moment): OwnerData {
  const { kind, itemId, isIn } = change;
  const old = markOf(data.model, kind, itemId);
  if ((old?.in ?? false) === isIn) return data;
  const version = old?.version ?? 0;
  const card = isIn ? (change.card ?? old?.card) : undefined;
  return {
    model: withMark(data.model, kind, itemId, { in: isIn, version, at, ...(card && { card }) }),
    outbox: enqueue(data.outbox, { kind, op: isIn ? "add" : "remove", itemId, baseVersion: version, at }),
  };
}

/** An unchanged position keeps its time: the viewer may have watched on elsewhere since. */
function timeOf({ model }: OwnerData, itemId: string, { positionSec }: Position, now: string): string {
  const old = progressOf(model, itemId);
  return old && !old.removed && old.positionSec === positionSec ? old.at : now;
}

export function changePosition(
  data: OwnerData,
  itemId: string,
  given: Position,
  { at: now, enqueue }: Moment,
): OwnerData {
  const version = progressOf(data.model, itemId)?.version ?? 0;
  const at = timeOf(data, itemId, given, now);
  const position = positionFields(given);
  return {
    model: withProgress(data.model, itemId, { version, at, ...position }),
    outbox: enqueue(data.outbox, {
      kind: "progress",
      op: "set",
      itemId,
      baseVersion: version,
      at,
      ...position,
    }),
  };
}

/** Holds a position that another request sends to the service, not the queue. */
export function notePosition(data: OwnerData, itemId: string, position: Position, now: string): OwnerData {
  const version = progressOf(data.model, itemId)?.version ?? 0;
  const at = timeOf(data, itemId, position, now);
  const progress = { version, at, ...positionFields(position), isUnconfirmed: true as const };
  return { ...data, model: withProgress(data.model, itemId, progress) };
}

export function confirmPosition(data: OwnerData, itemId: string): OwnerData {
  const { isUnconfirmed, ...progress } = progressOf(data.model, itemId) ?? {};
  return isUnconfirmed ? { ...data, model: withProgress(data.model, itemId, progress as Progress) } : data;
}

/** Queues the positions that an earlier run sent without getting a response. */
export function queueUnconfirmed(data: OwnerData, enqueue: Enqueue): OwnerData {
  const unconfirmed = Object.entries(data.model.progress).filter(([, { isUnconfirmed }]) => isUnconfirmed);
  return unconfirmed.reduce(
    (held, [itemId, progress]) => changePosition(held, itemId, progress, { at: progress.at, enqueue }),
    data,
  );
}

export function forgetPosition(data: OwnerData, itemId: string, { at, enqueue }: Moment): OwnerData {
  const old = progressOf(data.model, itemId);
  if (!old || old.removed) return data;
  return {
    model: withProgress(data.model, itemId, { ...old, removed: true, at }),
    outbox: enqueue(data.outbox, {
      kind: "progress",
      op: "remove",
      itemId,
      baseVersion: old.version,
      at,
    }),
  };
}

const PAGE_FLAG = { myList: "inMyList", favourite: "favourite", like: "liked" } as const;

/** Applies the service's marks, except to those changed here since. */
export function takeTitlePage(data: OwnerData, page: TitleMarks, at: string): OwnerData {
  if (!page.versions) return data;
  let { model } = data;
  for (const kind of SET_KINDS) {
    const target = { kind, itemId: page.id };
    const isIn = page[PAGE_FLAG[kind]] ?? false;
    const version = page.versions[kind];
    const old = markOf(model, kind, page.id);
    const isNews = !old || version > old.version || (version === old.version && isIn !== old.in);
    if (!isNews || data.outbox.items.some((item) => isSameTarget(item, target))) continue;
    const card = isIn ? old?.card : undefined;
    model = withMark(model, kind, page.id, { in: isIn, version, at: old?.at ?? at, ...(card && { card }) });
  }
  return model === data.model ? data : { ...data, model };
}
