import type { TitleItem } from "../content";

/** The owner while no profile is active. */
export const GUEST = "guest";

export type MarkKind = "myList" | "favourite" | "like";

export const SET_KINDS: readonly MarkKind[] = ["myList", "favourite", "like"];

export interface Mark {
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

export interface Progress extends Position {
  version: number;
  at: string;
  /** Said by the service alone. */
  finished?: boolean;
  /** Taken out of "continue watching". */
  removed?: boolean;
}

export interface LocalModel extends Record<MarkKind, Readonly<Record<string, Mark>>> {
  progress: Readonly<Record<string, Progress>>;
}

export const emptyModel = (): LocalModel => ({ myList: {}, favourite: {}, like: {}, progress: {} });
