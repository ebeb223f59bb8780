import type { AccountPreferences, SignedInDevice } from "vyx-common/models/account";
import type { ConsentChoices } from "vyx-common/models/consent";
import type { Mark, MarkKind, Progress } from "vyx-common/models/local-first";
import type { AgeBand } from "vyx-common/models/profiles";
import type { Plan, Profile as ProfileView } from "vyx-common/models/service";
import type { StoredSecret } from "./secret";

export interface KidsRules {
  ageBand: AgeBand;
  maxMaturityRank: number;
  bedtime: { start: string; end: string } | null;
  dailyLimitMin: number | null;
  blockedTitleIds: string[];
}

export type SyncOutcome = { outcome: "applied"; version: number } | { outcome: "conflict" };

export interface Profile extends Required<Omit<ProfileView, "hasPin" | "isOfNewerKind">> {
  pin: StoredSecret | null;
  wrongPins: number;
  pinLockedUntil: number;
  kids: KidsRules | null;
  watched: { day: string; sec: number };
  marks: Record<MarkKind, Record<string, Mark>>;
  /** By film or episode. One that was taken out keeps its version alone. */
  progress: Record<string, Progress>;
  /** Outcome of each change, by its key, so that a repeated one counts once. */
  syncOutcomes: Record<string, SyncOutcome>;
  recentSearches: { query: string; at: string }[];
  reminders: string[];
}

/** One signed-in device. Only digests of its refresh tokens are kept. */
export interface DeviceSession extends SignedInDevice {
  deviceId: string;
  refresh: string;
  previousRefresh: string | null;
  activeProfile: string | null;
  /** Profiles that this device has been let into. */
  openedProfiles: string[];
}

export interface Account {
  id: string;
  /** E-mail addresses in lower case and telephone numbers with their dial code. */
  identifiers: string[];
  password: StoredSecret | null;
  passkeys: string[];
  plan: Plan;
  preferences: AccountPreferences;
  profiles: Profile[];
  sessions: DeviceSession[];
}

export interface ConsentRecord extends ConsentChoices {
  textVersion: number;
}

export interface PlaybackSession {
  id: string;
  accountId: string | null;
  profileId: string | null;
  /** The signed-in device's. */
  deviceId: string | null;
  /** The film, the episode, the match or the channel on show. */
  itemId: string;
  titleId: string;
  name: string;
  durationSec?: number;
  creditsStartSec?: number;
  lastBeatAt: number;
  /** Watching went on elsewhere. */
  ended: boolean;
}

/** Raised when stored records would be misread; they are then left behind. */
export const DATA_FORMAT = 1;

export interface ServiceData {
  format: number;
  accounts: Account[];
  /** By profile id, or by device id for a guest. */
  consent: Record<string, ConsentRecord>;
  playback: PlaybackSession[];
}
