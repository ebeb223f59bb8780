import type { ConsentChoices } from "../consent/consent";
import { anything, moment, number, record, text, type ValueOf } from "../values";
import { profileRule } from "./me";

export const codeChallengeRule = record(
  { challengeId: text },
  {
    /** Seconds before a new code may be asked for. */
    resendSeconds: number,
    expiresInSec: number,
  },
);
export interface CodeChallenge extends ValueOf<typeof codeChallengeRule> {}

export const verifiedCodeRule = record({
  /** "done" when the session is open, "create" when an account must be made first. */
  next: text,
});
export interface VerifiedCode extends ValueOf<typeof verifiedCodeRule> {}

export interface NewAccountFields {
  firstName: string;
  password: string;
  country: string;
  consents: { terms: boolean; marketing: boolean };
  ageConfirmed: boolean;
}

export const createdAccountRule = record({}, { profile: profileRule });
export interface CreatedAccount extends ValueOf<typeof createdAccountRule> {}

export type PasskeyPurpose = "sign-in" | "register";

export const passkeyChallengeRule = record({ challengeId: text, options: anything });
export interface PasskeyChallenge extends ValueOf<typeof passkeyChallengeRule> {}

export const reminderRule = record({
  /** The programme's id. */
  id: text,
  name: text,
  start: moment,
  channel: record({ name: text }),
});
export interface Reminder extends ValueOf<typeof reminderRule> {}

export const recentSearchRule = record({ query: text }, { at: moment });
export interface RecentSearch extends ValueOf<typeof recentSearchRule> {}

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
