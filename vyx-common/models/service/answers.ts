import type { TitleItem } from "../content";
import type { Profile } from "./me";

export interface CodeChallenge {
  challengeId: string;
  /** Seconds before a new code may be asked for. */
  resendSeconds?: number;
  expiresInSec?: number;
}

/** "done" when the session is open, "create" when an account must be made first. */
export interface VerifiedCode {
  next: string;
}

export interface NewAccountFields {
  firstName: string;
  password: string;
  country: string;
  consents: { terms: boolean; marketing: boolean };
  ageConfirmed: boolean;
}

export interface CreatedAccount {
  profile?: Profile;
}

export type PasskeyPurpose = "sign-in" | "register";

export interface PasskeyChallenge {
  challengeId: string;
  options: unknown;
}

export interface PersonalRowItem extends TitleItem {
  progress?: { positionSec: number; durationSec: number; percent?: number; minutesLeft?: number };
  finishedAt?: string;
}

export interface PersonalRow {
  rowKey?: string;
  items: readonly PersonalRowItem[];
  /** The entries that the service holds; it can exceed the items given. */
  total: number;
  /** The title that a "because you watched" row grew from. */
  basedOn?: { name: string };
}

export interface Reminder {
  /** The programme's id. */
  id: string;
  name: string;
  start: string;
  channel: { name: string };
}

export interface RecentSearch {
  query: string;
  at: string;
}

export interface ItemList<Item> {
  items: readonly Item[];
}
