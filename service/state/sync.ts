import { isRecord, type JsonRecord } from "./merge";
import type { MarkKind, Profile, ProgressRecord, SyncOutcome } from "./records";

const MARK_KINDS: readonly MarkKind[] = ["myList", "favourite", "like"];
const FINISHED_SHARE = 0.95;
const KEPT_OUTCOMES = 2000;

export interface Position {
  positionSec: number;
  durationSec: number;
  titleId?: string;
  creditsStartSec?: number;
}

export const isFinished = ({ positionSec, durationSec, creditsStartSec }: Position) =>
  durationSec > 0 && positionSec >= (creditsStartSec ?? durationSec * FINISHED_SHARE);

export function setMark(profile: Profile, kind: MarkKind, itemId: string, isIn: boolean, at: string): number {
  const version = (profile.marks[kind][itemId]?.version ?? 0) + 1;
  profile.marks[kind][itemId] = { in: isIn, version, at };
  return version;
}

export function setPosition(profile: Profile, itemId: string, position: Position, at: string): number {
  const version = (profile.progress[itemId]?.version ?? 0) + 1;
  profile.progress[itemId] = { ...position, version, at, finished: isFinished(position), removed: false };
  return version;
}

export function removePosition(profile: Profile, itemId: string, at: string): number {
  const version = (profile.progress[itemId]?.version ?? 0) + 1;
  const forgotten: ProgressRecord = {
    version,
    at,
    positionSec: 0,
    durationSec: 0,
    finished: false,
    removed: true,
  };
  profile.progress[itemId] = forgotten;
  return version;
}

interface Change extends JsonRecord {
  key: string;
  kind: MarkKind | "progress";
  op: string;
  itemId: string;
  baseVersion: number;
  at: string;
}

export const isChange = (value: unknown): value is Change =>
  isRecord(value) &&
  [value.key, value.itemId, value.at].every((text) => typeof text === "string" && text !== "") &&
  (value.kind === "progress" || MARK_KINDS.some((kind) => kind === value.kind)) &&
  typeof value.baseVersion === "number";

/** Devices know a target that is off as one without a version, whatever happened to it before. */
function isCurrent(profile: Profile, { kind, itemId, baseVersion }: Change): boolean {
  const record = kind === "progress" ? profile.progress[itemId] : profile.marks[kind][itemId];
  const isOff = !record || ("removed" in record ? record.removed : !record.in);
  return baseVersion === (record?.version ?? 0) || (isOff && baseVersion === 0);
}

function apply(profile: Profile, change: Change): number {
  const { kind, op, itemId, at } = change;
  if (kind !== "progress") return setMark(profile, kind, itemId, op === "add", at);
  if (op === "remove") return removePosition(profile, itemId, at);
  const position: Position = {
    positionSec: Number(change.positionSec) || 0,
    durationSec: Number(change.durationSec) || 0,
  };
  if (typeof change.titleId === "string") position.titleId = change.titleId;
  if (typeof change.creditsStartSec === "number") position.creditsStartSec = change.creditsStartSec;
  return setPosition(profile, itemId, position, at);
}

/** A key that was seen before has had its effect already. */
export function takeChange(profile: Profile, change: Change) {
  if (Object.hasOwn(profile.syncOutcomes, change.key)) return;
  const outcome: SyncOutcome = isCurrent(profile, change)
    ? { outcome: "applied", version: apply(profile, change) }
    : { outcome: "conflict" };
  const kept = Object.entries(profile.syncOutcomes).slice(1 - KEPT_OUTCOMES);
  profile.syncOutcomes = Object.fromEntries([...kept, [change.key, outcome]]);
}

export const outcomeOf = (profile: Profile, key: string): SyncOutcome | { outcome: "unknown" } =>
  (Object.hasOwn(profile.syncOutcomes, key) && profile.syncOutcomes[key]) || { outcome: "unknown" };

/** What is on, and where the profile stopped. */
export function syncState(profile: Profile) {
  const marks = MARK_KINDS.flatMap((kind) =>
    Object.entries(profile.marks[kind])
      .filter(([, mark]) => mark.in)
      .map(([itemId, { version, at }]) => ({ kind, itemId, version, at })),
  );
  const progress = Object.entries(profile.progress)
    .filter(([, { removed }]) => !removed)
    .map(([itemId, { removed, ...position }]) => ({ kind: "progress", itemId, ...position }));
  return [...marks, ...progress];
}
