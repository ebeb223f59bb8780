import type { TitleItem } from "../content/screen-records";
import { entryOf } from "../values";

/** The owner while no profile is active. */
export const GUEST = "guest";

export type MarkKind = "myList" | "favourite" | "like";

export const SET_KINDS: readonly MarkKind[] = ["myList", "favourite", "like"];

interface Entry {
  /** On what a guest left: the profile that is to have it. */
  takenBy?: string;
  /** That profile has it. */
  isTaken?: true;
}

export interface Mark extends Entry {
  in: boolean;
  /** The newest version at the service that the device knows of, 0 for none. */
  version: number;
  at: string;
  /** Draws the item in lists without the service. Kept while it is in. */
  card?: TitleItem;
}

export interface Position {
  positionSec: number;
  durationSec: number;
  /** The title that an episode belongs to. */
  titleId?: string;
  creditsStartSec?: number;
}

export interface Progress extends Position, Entry {
  version: number;
  at: string;
  /** Said by the service alone. */
  finished?: boolean;
  /** Taken out of "continue watching". */
  removed?: boolean;
  /** Sent to the service, which hasn't responded yet. */
  isUnconfirmed?: true;
}

export interface LocalModel extends Record<MarkKind, Readonly<Record<string, Mark>>> {
  progress: Readonly<Record<string, Progress>>;
}

/** One kind of change of one item. */
export interface Target {
  kind: MarkKind | "progress";
  itemId: string;
}

export const emptyModel = (): LocalModel => ({ myList: {}, favourite: {}, like: {}, progress: {} });

export const markOf = (model: LocalModel, kind: MarkKind, itemId: string): Mark | undefined =>
  entryOf(model[kind], itemId);

export const progressOf = (model: LocalModel, itemId: string): Progress | undefined =>
  entryOf(model.progress, itemId);

export const withMark = (model: LocalModel, kind: MarkKind, itemId: string, mark: Mark): LocalModel => ({
  ...model,
  [kind]: { ...model[kind], [itemId]: mark },
});

export function withProgress(model: LocalModel, itemId: string, progress: Progress | undefined): LocalModel {
  const { [itemId]: _, ...others } = model.progress;
  return { ...model, progress: progress ? { ...others, [itemId]: progress } : others };
}

/** Notes which version the service gave a target, when the device holds something of it. */
export function withVersion(model: LocalModel, { kind, itemId }: Target, version: number): LocalModel {
  if (kind === "progress") {
    const progress = progressOf(model, itemId);
    return progress ? withProgress(model, itemId, { ...progress, version }) : model;
  }
  const mark = markOf(model, kind, itemId);
  return mark ? withMark(model, kind, itemId, { ...mark, version }) : model;
}

/** The fields of a position that have a value. */
export const positionFields = (position: Partial<Position>): Position => ({
  positionSec: position.positionSec ?? 0,
  durationSec: position.durationSec ?? 0,
  ...(position.titleId && { titleId: position.titleId }),
  ...(position.creditsStartSec !== undefined && { creditsStartSec: position.creditsStartSec }),
});

/** Compares moments, in whatever form of ISO 8601 the two are written. */
export const isEarlier = (one: string, other: string): boolean => Date.parse(one) < Date.parse(other);

interface Reached extends Partial<Pick<Progress, "positionSec" | "finished">> {
  at: string;
}

/** Who has come no further into a film that they know has only glanced at it. */
const GLANCE_SEC = 60;

/**
 * Whether a guest's position replaces the account's. It isn't enough to be the later one: a glance at a film before
 * signing in would wipe how far the viewer had got.
 */
export const isGuestAhead = (guest: Reached, account: Reached): boolean =>
  isEarlier(account.at, guest.at) &&
  (guest.positionSec ?? 0) > (account.finished ? GLANCE_SEC : (account.positionSec ?? 0));
