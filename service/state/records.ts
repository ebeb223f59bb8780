import type { StoredSecret } from "./secret";

export type ProfileKind = "adult" | "kids";
export type AgeBand = "0-4" | "5-8" | "9-12";
export type MarkKind = "myList" | "favourite" | "like";

export interface KidsRules {
  ageBand: AgeBand;
  maxMaturityRank: number;
  bedtime: { start: string; end: string } | null;
  dailyLimitMin: number | null;
  blockedTitleIds: string[];
}

export interface MarkRecord {
  in: boolean;
  version: number;
  at: string;
}

export interface ProgressRecord {
  version: number;
  at: string;
  positionSec: number;
  durationSec: number;
  /** The series, for an episode. */
  titleId?: string;
  creditsStartSec?: number;
  finished: boolean;
  /** Taken out of the viewer's rows; the position is forgotten, the version goes on. */
  removed: boolean;
}

export type SyncOutcome = { outcome: "applied"; version: number } | { outcome: "conflict" };

export interface Profile {
  id: string;
  name: string;
  kind: ProfileKind;
  avatarColour: string;
  language: string;
  autoplayNext: boolean;
  autoplayPreviews: boolean;
  subtitleSize: "small" | "medium" | "large";
  pin: StoredSecret | null;
  wrongPins: number;
  pinLockedUntil: number;
  kids: KidsRules | null;
  watched: { day: string; sec: number };
  marks: Record<MarkKind, Record<string, MarkRecord>>;
  progress: Record<string, ProgressRecord>;
  /** What became of each change, by its key, so that a repeated one counts once. */
  syncOutcomes: Record<string, SyncOutcome>;
  recentSearches: { query: string; at: string }[];
  reminders: string[];
}

/** One signed-in device. Only digests of its refresh tokens are kept. */
export interface DeviceSession {
  id: string;
  deviceId: string;
  name: string;
  platform: "ios" | "android" | "web" | "tv";
  lastSeen: string;
  refresh: string;
  previousRefresh: string | null;
  activeProfile: string | null;
  /** Profiles that this device has been let into. */
  openedProfiles: string[];
}

export interface Preferences {
  quality: "auto" | "high" | "data-saver";
  downloadsWifiOnly: boolean;
  notifications: Record<string, boolean>;
}

export interface Account {
  id: string;
  /** E-mail addresses in lower case and telephone numbers with their dial code. */
  identifiers: string[];
  password: StoredSecret | null;
  passkeys: string[];
  plan: { name: string; quality: string; maxStreams: number };
  preferences: Preferences;
  profiles: Profile[];
  sessions: DeviceSession[];
}

export interface ConsentRecord {
  analytics: boolean;
  advertising: boolean;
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
