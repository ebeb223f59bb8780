import type { AccountPreferences, SignedInDevice } from "../account/account-records";
import type { AppConfigDocument } from "../app-config/app-config";
import type { StatusAnswer } from "../availability/availability";
import type { ConsentAnswer } from "../consent/consent";
import type {
  AudienceScreen,
  GuideQuery,
  GuideSpan,
  LiveNow,
  PersonalRow,
  PersonalRowOptions,
  RelatedList,
  ScreenQuery,
  SeasonPage,
  TitlePage,
} from "../content/content-reads";
import type { SyncChange, SyncResult, SyncStateEntry } from "../local-first/sync-records";
import type { LiveDescriptor, PlaybackDescriptor } from "../playback/playback-descriptor";
import type { KidsPolicy } from "../profiles/kids-policy";
import type { SearchResults, SearchSuggestions, TrendingList } from "../search/search-records";
import type { HttpInit } from "./http";
import type { MatchItem, MatchList } from "./matches";
import type { Me, Profile } from "./me";
import {
  type ConsentQuery,
  component,
  consentQueryString,
  formQuery,
  type PlaybackParams,
  playbackQueryString,
  type SearchParams,
  screenQueryString,
  searchQueryString,
} from "./query-strings";
import type {
  CodeChallenge,
  ConsentRecord,
  CreatedAccount,
  ItemList,
  NewAccountFields,
  PasskeyChallenge,
  PasskeyPurpose,
  RecentSearch,
  Reminder,
  VerifiedCode,
} from "./responses";
import type { ServiceRequest } from "./service-request";

export const STATUS_TIMEOUT_MS = 2000;

/** Fields to send as they are. */
export type Fields = Readonly<Record<string, unknown>>;

const send = (method: string, body?: unknown): HttpInit => ({
  method,
  ...(body !== undefined && { body: JSON.stringify(body) }),
});

const deviceHeader = (deviceId: string | undefined): HttpInit =>
  deviceId ? { headers: { "x-device-id": deviceId } } : {};

/** One operation for each endpoint of the service, as thin as its table of paths and bodies. */
export function serviceOperations(api: ServiceRequest) {
  const rowItem = (rowKey: string, itemId: string) => `/me/rows/${rowKey}/items/${component(itemId)}`;
  const profile = (profileId: string) => `/me/profiles/${component(profileId)}`;
  const title = (titleId: string) => `/titles/${component(titleId)}`;
  const playing = (sessionId: string) => `/playback/sessions/${component(sessionId)}`;
  const reminder = (programmeId: string) => `/me/reminders/${component(programmeId)}`;
  const listed = (titleId: string) => `/me/my-list/${component(titleId)}`;

  return {
    getConfig: (signal?: AbortSignal) => api<AppConfigDocument>("/config", { signal }),
    getStatus: (signal?: AbortSignal, timeoutMs = STATUS_TIMEOUT_MS) =>
      api<StatusAnswer>("/status", { signal }, { timeoutMs, retry: false }),
    getMe: (signal?: AbortSignal) => api<Me>("/me", { signal }),
    getScreen: (key: string, query: ScreenQuery, signal?: AbortSignal) =>
      api<AudienceScreen>(`/screens/${key}${screenQueryString(query)}`, { signal }),

    getPersonalRow(rowKey: string, signal?: AbortSignal, { limit, sort }: PersonalRowOptions = {}) {
      const query = formQuery([
        ["limit", limit],
        ["sort", sort && sort !== "added" ? sort : undefined],
      ]);
      return api<PersonalRow>(`/me/rows/${component(rowKey)}${query}`, { signal });
    },
    /** Returns what `restoreRowItem` takes to bring the item back. */
    removeRowItem: (rowKey: string, itemId: string) => api<unknown>(rowItem(rowKey, itemId), send("DELETE")),
    restoreRowItem: (rowKey: string, itemId: string, item?: unknown) =>
      api<unknown>(
        rowItem(rowKey, itemId),
        send("PUT", rowKey === "my-list" ? undefined : (item ?? undefined)),
      ),

    getMatches({ date, view }: { date?: string; view?: string } = {}, signal?: AbortSignal) {
      const query = formQuery([
        ["date", date || undefined],
        ["view", view && view !== "schedule" ? view : undefined],
      ]);
      return api<MatchList>(`/matches${query}`, { signal });
    },
    getMatch: (matchId: string, signal?: AbortSignal) =>
      api<MatchItem>(`/matches/${component(matchId)}`, { signal }),

    requestCode: (identifier: string, captchaToken: string, locale?: string) =>
      api<CodeChallenge>(
        "/auth/code",
        send("POST", { identifier, captchaToken, locale: locale || undefined }),
      ),
    verifyCode: (challengeId: string, code: string) =>
      api<VerifiedCode>("/auth/code/verify", send("POST", { challengeId, code })),
    signInWithPassword: (challengeId: string, password: string) =>
      api<unknown>("/auth/password", send("POST", { challengeId, password })),
    createAccount: (challengeId: string, fields: NewAccountFields) =>
      api<CreatedAccount>("/auth/account", send("POST", { challengeId, ...fields })),
    resetPassword: (challengeId: string, password: string, signOutOtherDevices: boolean) =>
      api<unknown>("/auth/password/reset", send("POST", { challengeId, password, signOutOtherDevices })),
    passkeyOptions: (purpose: PasskeyPurpose) =>
      api<PasskeyChallenge>("/auth/passkey/options", send("POST", { purpose })),
    passkeyVerify: (challengeId: string, credential: unknown) =>
      api<unknown>("/auth/passkey/verify", send("POST", { challengeId, credential })),
    logout: () => api<unknown>("/auth/logout", { ...send("POST"), keepalive: true }),

    getProfiles: (signal?: AbortSignal) => api<unknown>("/me/profiles", { signal }),
    createProfile: (fields?: Fields) => api<Profile>("/me/profiles", send("POST", fields)),
    updateProfile: (profileId: string, changes: Fields) =>
      api<unknown>(profile(profileId), send("PATCH", changes)),
    deleteProfile: (profileId: string) => api<unknown>(profile(profileId), send("DELETE")),
    getProfilePolicy: (profileId: string, signal?: AbortSignal) =>
      api<KidsPolicy>(`${profile(profileId)}/policy`, { signal }),
    setActiveProfile: (profileId: string, pin?: string) =>
      api<Me>("/me/active-profile", send("PUT", { profileId, pin })),

    startPlayback: (titleId: string, params: PlaybackParams = {}) =>
      api<PlaybackDescriptor>(`/playback/${component(titleId)}${playbackQueryString(params)}`, send("POST")),
    heartbeat: (sessionId: string, positionSec?: number) =>
      api<unknown>(
        `${playing(sessionId)}/heartbeat`,
        send("POST", positionSec === undefined ? undefined : { positionSec }),
      ),
    stopSession: (sessionId: string, positionSec?: number) =>
      api<unknown>(playing(sessionId) + (positionSec === undefined ? "" : `?positionSec=${positionSec}`), {
        ...send("DELETE"),
        keepalive: true,
      }),
    startLivePlayback: (channelId: string, slotId?: string, params: PlaybackParams = {}) =>
      api<LiveDescriptor>(
        `/playback/live/${component(channelId)}${playbackQueryString({ ...params, slotId })}`,
      ),

    getLive: (signal?: AbortSignal) => api<LiveNow>("/live", { signal }),
    getGuide({ from, days }: GuideQuery = {}, signal?: AbortSignal) {
      const query = formQuery([
        ["from", from || undefined],
        ["days", days],
      ]);
      return api<GuideSpan>(`/guide${query}`, { signal });
    },
    listReminders: (signal?: AbortSignal) => api<ItemList<Reminder>>("/me/reminders", { signal }),
    setReminder: (programmeId: string) => api<Reminder>(reminder(programmeId), send("PUT")),
    removeReminder: (programmeId: string) => api<unknown>(reminder(programmeId), send("DELETE")),

    getTitle: (titleId: string, signal?: AbortSignal) => api<TitlePage>(title(titleId), { signal }),
    getSeasonEpisodes: (titleId: string, season: number, signal?: AbortSignal) =>
      api<SeasonPage>(`${title(titleId)}/seasons/${season}/episodes`, { signal }),
    getRelatedTitles: (titleId: string, signal?: AbortSignal) =>
      api<RelatedList>(`${title(titleId)}/related`, { signal }),
    addToMyList: (titleId: string) => api<unknown>(listed(titleId), send("PUT")),
    removeFromMyList: (titleId: string) => api<unknown>(listed(titleId), send("DELETE")),

    search: (params: SearchParams, signal?: AbortSignal) =>
      api<SearchResults>(`/search${searchQueryString(params)}`, { signal }),
    searchSuggest: (q: string, signal?: AbortSignal) =>
      api<SearchSuggestions>(`/search/suggest${searchQueryString({ q })}`, { signal }),
    getTrending: (signal?: AbortSignal) => api<TrendingList>("/search/trending", { signal }),
    getRecentSearches: (signal?: AbortSignal) =>
      api<ItemList<RecentSearch>>("/me/recent-searches", { signal }),
    /** Clears one search, or all of them without a query. */
    clearRecentSearches: (query?: string) =>
      api<unknown>(
        `/me/recent-searches${query === undefined ? "" : `?query=${component(query)}`}`,
        send("DELETE"),
      ),

    getPreferences: (signal?: AbortSignal) => api<AccountPreferences>("/me/preferences", { signal }),
    updatePreferences: (changes: Fields) =>
      api<AccountPreferences>("/me/preferences", send("PATCH", changes)),
    listDevices: (signal?: AbortSignal) => api<ItemList<SignedInDevice>>("/me/devices", { signal }),
    removeDevice: (deviceId: string) => api<unknown>(`/me/devices/${component(deviceId)}`, send("DELETE")),

    getConsent: ({ deviceId, ...query }: ConsentQuery & { deviceId?: string }, signal?: AbortSignal) =>
      api<ConsentAnswer>(`/consent${consentQueryString(query)}`, { ...deviceHeader(deviceId), signal }),
    putConsent: ({ deviceId, choices, textVersion, platform, source }: ConsentRecord) =>
      api<ConsentAnswer>("/consent", {
        ...send("PUT", { choices, textVersion, platform, source }),
        ...deviceHeader(deviceId),
      }),

    // The last argument of these three is the profile whose marks and progress they carry (`HttpInit.profileId`).
    postSync: (batch?: ItemList<SyncChange>, profileId?: string) =>
      api<{ accepted?: readonly string[] }>("/me/sync", { ...send("POST", batch), profileId }),
    getSyncResults: (keys: readonly string[], signal?: AbortSignal, profileId?: string) =>
      api<ItemList<SyncResult>>(`/me/sync/results?keys=${keys.map(component).join(",")}`, {
        signal,
        profileId,
      }),
    getSyncState: (signal?: AbortSignal, profileId?: string) =>
      api<ItemList<SyncStateEntry>>("/me/sync/state", { signal, profileId }),
  };
}
