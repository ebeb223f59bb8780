/*
 * Keeps two capped histories in module state and notifies listeners when they change. Readers get
 * joined strings, which compare by value and so suit `useSyncExternalStore` as snapshots.
 */
import { createListeners } from "vyx-common/models/ports";

export type Orientation = "portrait" | "landscape";

/** The most entries that each list keeps. */
export const KEPT = 40;

const listeners = createListeners();
let locks: readonly string[] = [];
let turns: readonly Orientation[] = [];

/**
 * The comparison is strict, so a square window is portrait.
 */
export const turnOf = ({ width, height }: { width: number; height: number }): Orientation =>
  width > height ? "landscape" : "portrait";

/**
 * Drops the oldest entries beyond the limit: a 41st entry pushes out the first.
 */
const withEntry = <Entry>(list: readonly Entry[], entry: Entry) => [...list, entry].slice(-KEPT);
const textOf = (list: readonly string[]) => list.join(" ") || "none";

export function recordLock(entry: string): void {
  locks = withEntry(locks, entry);
  listeners.emit();
}

export function recordTurn(orientation: Orientation): void {
  // Only a repeat of the latest entry is dropped; an earlier orientation may return. Locks have no
  // such check.
  if (turns.at(-1) === orientation) return;
  turns = withEntry(turns, orientation);
  listeners.emit();
}

export const lockRecord = (): string => textOf(locks);
export const turnRecord = (): string => textOf(turns);
export const onOrientationRecord = listeners.add;

export function resetOrientationRecord(): void {
  locks = [];
  turns = [];
  listeners.emit();
}
