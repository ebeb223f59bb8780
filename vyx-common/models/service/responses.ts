import type { ConsentChoices } from "../consent/consent";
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

/** What a viewer chose, and where. */
export interface ConsentRecord {
  choices: ConsentChoices;
  textVersion: number;
  platform: string;
  source: string;
  deviceId?: string;
}
