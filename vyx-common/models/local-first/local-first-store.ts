import type { TitleItem } from "../content";
import type { Unsubscribe } from "../ports";
import type { TitleMarks } from "./local-changes";
import type { Mark, MarkKind, Position, Progress } from "./local-model";
import type { OutboxItem } from "./outbox";

/** How a sync pass ended; "guest" and "down" when none ran. */
export type PassResult = "sent" | "failed" | "not-signed-in" | "guest" | "down";

export interface KeptPlace {
  sec: number;
  /** In ms. */
  at: number;
  /** Watched to the end. */
  isEnd: boolean;
  /** From before the viewer signed in: where the account is further on, it will give way. */
  isGuests?: boolean;
}

/** The marks and positions of one owner at a time: read from memory, kept on the device, synchronised later. */
export interface LocalFirstStore {
  owner(): string;
  /** Null for a guest. */
  setOwner(profileId: string | null): Promise<void>;
  /** Deletes what the service has applied of profiles that are signed out; the rest waits for their return. */
  forget(profileIds: readonly string[]): void;
  /** Deletes everything of profiles that no longer exist. */
  remove(profileIds: readonly string[]): void;
  has(kind: MarkKind, itemId: string): boolean;
  /** The latest first. */
  items(kind: MarkKind): readonly string[];
  /** Without its card where the owner may no longer see the title. */
  entry(kind: MarkKind, itemId: string): Mark | undefined;
  setMark(kind: MarkKind, itemId: string, isIn: boolean, card?: TitleItem): void;
  /** Returns the new value. */
  toggle(kind: MarkKind, itemId: string, card?: TitleItem): boolean;
  progress(itemId: string): Progress | undefined;
  /** Where the viewer got in an item: here, or on another device as last read of the service. */
  place(itemId: string): KeptPlace | undefined;
  /** Whether the service may not have the newest place in a title or one of its episodes. */
  hasUnsentPlace(titleId: string): boolean;
  /** Returns whether the service's places have been read since this call. A guest has none there. */
  followPlaces(): () => boolean;
  /** Whether the viewer took the item out of "continue watching". */
  isForgotten(itemId: string): boolean;
  saveProgress(itemId: string, position: Position): void;
  /** Keeps a position while another request sends it to the service; `confirmProgress` follows its response. */
  noteProgress(itemId: string, position: Position): void;
  confirmProgress(itemId: string): void;
  removeProgress(itemId: string): void;
  noteTitlePage(page: TitleMarks): void;
  noteTransition(): void;
  /** Resolves once the owner's data has been loaded. */
  loaded(): Promise<void>;
  flush(): Promise<PassResult>;
  /** Replaces local state with the service's, except for queued changes. False when it failed. */
  refresh(): Promise<boolean>;
  recover(): Promise<void>;
  outbox(): readonly OutboxItem[];
  subscribe(listener: () => void): Unsubscribe;
  /** Incremented by every change. */
  snapshot(): number;
  settled(): Promise<void>;
  dispose(): void;
}
