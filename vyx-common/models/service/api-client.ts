import type { AccountPreferences, SignedInDevice } from "../account";
import type { AppConfigDocument } from "../app-config";
import type { StatusAnswer } from "../availability";
import type { ConsentAnswer, ConsentChoices } from "../consent";
import type { AudienceScreen, GuideSpan, LiveNow, RelatedList, SeasonPage, TitlePage } from "../content";
import type { SyncChange, SyncResult, SyncStateEntry } from "../local-first";
import type { LiveDescriptor, PlaybackDescriptor } from "../playback";
import type { KidsPolicy } from "../profiles";
import type { SearchResults, SearchSuggestions, TrendingList } from "../search";
import type {
  CodeChallenge,
  CreatedAccount,
  ItemList,
  NewAccountFields,
  PasskeyChallenge,
  PasskeyPurpose,
  PersonalRow,
  RecentSearch,
  Reminder,
  VerifiedCode,
} from "./answers";
import type { HttpInit } from "./http";
import type { MatchItem, MatchList } from "./matches";
import type { Me, Profile } from "./me";
import type { ConsentQuery, PlaybackQuery, ScreenQuery, SearchParams } from "./queries";

/** Milliseconds for each attempt, or both that and whether the call may be repeated. */
export type CallTimeout = number | { timeoutMs?: number; retry?: boolean };

/** Fields to change; the ones left out stay. */
export type Changes = Readonly<Record<string, unknown>>;

/**
 * The one way to the service. Every operation fails with an `ApiError`, or with the abort error of its own signal.
 * The last argument of the sync operations is the profile they belong to; see `HttpInit.profileId`.
 */
export interface ApiClient {
  setLocale(locale: string): void;
  api<Answer>(path: string, init?: HttpInit, timeout?: CallTimeout): Promise<Answer>;

  getConfig(signal?: AbortSignal): Promise<AppConfigDocument>;
  getStatus(signal?: AbortSignal, timeoutMs?: number): Promise<StatusAnswer>;
  getMe(signal?: AbortSignal): Promise<Me>;
  getScreen(key: string, query: ScreenQuery, signal?: AbortSignal): Promise<AudienceScreen>;
  getPersonalRow(
    rowKey: string,
    signal?: AbortSignal,
    options?: { limit?: number; sort?: string },
  ): Promise<PersonalRow>;
  /** Answers the removed item, to be given back to `restoreRowItem`. */
  removeRowItem(rowKey: string, itemId: string): Promise<unknown>;
  restoreRowItem(rowKey: string, itemId: string, item?: unknown): Promise<unknown>;
  getMatches(query?: { date?: string; view?: string }, signal?: AbortSignal): Promise<MatchList>;
  getMatch(matchId: string, signal?: AbortSignal): Promise<MatchItem>;

  requestCode(identifier: string, captchaToken: string, locale?: string): Promise<CodeChallenge>;
  verifyCode(challengeId: string, code: string): Promise<VerifiedCode>;
  signInWithPassword(challengeId: string, password: string): Promise<unknown>;
  createAccount(challengeId: string, fields: NewAccountFields): Promise<CreatedAccount>;
  resetPassword(challengeId: string, password: string, signOutOtherDevices: boolean): Promise<unknown>;
  passkeyOptions(purpose: PasskeyPurpose): Promise<PasskeyChallenge>;
  passkeyVerify(challengeId: string, credential: unknown): Promise<unknown>;
  logout(): Promise<unknown>;

  getProfiles(signal?: AbortSignal): Promise<unknown>;
  createProfile(profile?: Changes): Promise<Profile>;
  updateProfile(profileId: string, changes: Changes): Promise<unknown>;
  deleteProfile(profileId: string): Promise<unknown>;
  getProfilePolicy(profileId: string, signal?: AbortSignal): Promise<KidsPolicy>;
  setActiveProfile(profileId: string, pin?: string): Promise<Me>;

  startPlayback(titleId: string, params?: PlaybackQuery): Promise<PlaybackDescriptor>;
  heartbeat(sessionId: string, positionSec?: number): Promise<unknown>;
  stopSession(sessionId: string, positionSec?: number): Promise<unknown>;
  startLivePlayback(channelId: string, slotId?: string, params?: PlaybackQuery): Promise<LiveDescriptor>;

  getLive(signal?: AbortSignal): Promise<LiveNow>;
  getGuide(query?: { from?: string; days?: number }, signal?: AbortSignal): Promise<GuideSpan>;
  listReminders(signal?: AbortSignal): Promise<ItemList<Reminder>>;
  setReminder(programmeId: string): Promise<Reminder>;
  removeReminder(programmeId: string): Promise<unknown>;

  getTitle(titleId: string, signal?: AbortSignal): Promise<TitlePage>;
  getSeasonEpisodes(titleId: string, season: number, signal?: AbortSignal): Promise<SeasonPage>;
  getRelatedTitles(titleId: string, signal?: AbortSignal): Promise<RelatedList>;
  addToMyList(titleId: string): Promise<unknown>;
  removeFromMyList(titleId: string): Promise<unknown>;

  search(params: SearchParams, signal?: AbortSignal): Promise<SearchResults>;
  searchSuggest(q: string, signal?: AbortSignal): Promise<SearchSuggestions>;
  getTrending(signal?: AbortSignal): Promise<TrendingList>;
  getRecentSearches(signal?: AbortSignal): Promise<ItemList<RecentSearch>>;
  /** Clears one search, or all of them without a query. */
  clearRecentSearches(query?: string): Promise<unknown>;

  getPreferences(signal?: AbortSignal): Promise<AccountPreferences>;
  updatePreferences(changes: Changes): Promise<AccountPreferences>;
  listDevices(signal?: AbortSignal): Promise<ItemList<SignedInDevice>>;
  removeDevice(deviceId: string): Promise<unknown>;

  getConsent(query: ConsentQuery & { deviceId?: string }, signal?: AbortSignal): Promise<ConsentAnswer>;
  putConsent(record: ConsentRecord): Promise<ConsentAnswer>;

  postSync(batch?: ItemList<SyncChange>, profileId?: string): Promise<{ accepted: readonly string[] }>;
  getSyncResults(
    keys: readonly string[],
    signal?: AbortSignal,
    profileId?: string,
  ): Promise<ItemList<SyncResult>>;
  getSyncState(signal?: AbortSignal, profileId?: string): Promise<ItemList<SyncStateEntry>>;
}

export interface ConsentRecord {
  choices: ConsentChoices;
  textVersion: number;
  platform: string;
  source: string;
  deviceId?: string;
}
