import {
  type MarkKind,
  type Position,
  SET_KINDS,
  type SyncChange,
  type SyncResult,
  type SyncStateEntry,
} from "vyx-common/models/local-first";
import { isRecord } from "vyx-common/models/values";
import type { Profile, SyncOutcome } from "./records";

const FINISHED_SHARE = 0.95;
const KEPT_OUTCOMES = 2000;

const isFinished = ({ positionSec, durationSec, creditsStartSec }: Position) =>
  durationSec > 0 && positionSec >= (creditsStartSec ?? durationSec * FINISHED_SHARE);

export function setMark(profile: Profile, kind: MarkKind, itemId: string, isIn: boolean, at: string): number {
  const version = (profile.marks[kind][itemId]?.version ?? 0) + 1;
  profile.marks[kind][itemId] = { in: isIn, version, at };
  return version;
}

export function setPosition(profile: Profile, itemId: string, position: Position, at: string): number {
  const version = (profile.progress[itemId]?.version ?? 0) + 1;
  profile.progress[itemId] = { ...position, version, at, finished: isFinished(position) };
  return version;
}

export function removePosition(profile: Profile, itemId: string, at: string): number {
  const version = (profile.progress[itemId]?.version ?? 0) + 1;
  profile.progress[itemId] = { version, at, positionSec: 0, durationSec: 0, removed: true };
  return version;
}

const OPERATIONS = { mark: ["add", "remove"], progress: ["set", "remove"] };

export function isChange(value: unknown): value is SyncChange {
  if (!isRecord(value) || typeof value.baseVersion !== "number") return false;
  if (![value.key, value.itemId, value.at].every((text) => typeof text === "string" && text !== ""))
    return false;
  const operations = value.kind === "progress" ? OPERATIONS.progress : OPERATIONS.mark;
  return ["progress", ...SET_KINDS].includes(String(value.kind)) && operations.includes(String(value.op));
}

/** Devices know a target that is off as one without a version, whatever happened to it before. */
function isCurrent(profile: Profile, { kind, itemId, baseVersion }: SyncChange): boolean {
  const record = kind === "progress" ? profile.progress[itemId] : profile.marks[kind][itemId];
  const isOff = !record || ("in" in record ? !record.in : record.removed === true);
  return baseVersion === (record?.version ?? 0) || (isOff && baseVersion === 0);
}

function apply(profile: Profile, change: SyncChange): number {
  const { itemId, at } = change;
  if (change.kind !== "progress") return setMark(profile, change.kind, itemId, change.op === "add", at);
  if (change.op === "remove") return removePosition(profile, itemId, at);
  const { positionSec, durationSec, titleId, creditsStartSec } = change;
  return setPosition(profile, itemId, { positionSec, durationSec, titleId, creditsStartSec }, at);
}

/** A key that was seen before has had its effect already. */
export function takeChange(profile: Profile, change: SyncChange) {
  if (Object.hasOwn(profile.syncOutcomes, change.key)) return;
  const outcome: SyncOutcome = isCurrent(profile, change)
    ? { outcome: "applied", version: apply(profile, change) }
    : { outcome: "conflict" };
  const kept = Object.entries(profile.syncOutcomes).slice(1 - KEPT_OUTCOMES);
  profile.syncOutcomes = Object.fromEntries([...kept, [change.key, outcome]]);
}

export const resultOf = (profile: Profile, key: string): SyncResult => ({
  key,
  ...((Object.hasOwn(profile.syncOutcomes, key) && profile.syncOutcomes[key]) || { outcome: "unknown" }),
});

/** The profile's active marks and its positions. */
export function syncState(profile: Profile): SyncStateEntry[] {
  const marks = SET_KINDS.flatMap((kind) =>
    Object.entries(profile.marks[kind])
      .filter(([, mark]) => mark.in)
      .map(([itemId, { version, at }]) => ({ kind, itemId, version, at })),
  );
  const progress = Object.entries(profile.progress)
    .filter(([, { removed }]) => !removed)
    .map(([itemId, { removed, ...position }]) => ({ kind: "progress" as const, itemId, ...position }));
  return [...marks, ...progress];
}
