import { accountPreferencesRule, signedInDeviceRule } from "../account/account-records";
import { statusAnswerRule } from "../availability/availability";
import { consentAnswerRule } from "../consent/consent";
import type { GuideQuery, PersonalRowOptions, ScreenQuery } from "../content/content-reads";
import { guideSpanRule, liveNowRule } from "../content/live-records";
import { audienceScreenRule, personalRowRule } from "../content/screen-records";
import { relatedListRule, seasonPageRule, titlePageRule } from "../content/title-records";
import { type SyncChange, syncResultRule, syncStateRule } from "../local-first/sync-records";
import { liveDescriptorRule, playbackDescriptorRule } from "../playback/playback-descriptor";
import { kidsPolicyRule } from "../profiles/kids-policy";
import { searchResultsRule, searchSuggestionsRule, trendingListRule } from "../search/search-records";
import { anything, list, map, type Rule, readValue, record, text } from "../values";
import { ApiError, INVALID_RESPONSE } from "./api-error";
import type { HttpInit } from "./http";
import { matchItemRule, matchListRule } from "./matches";
import { meRule } from "./me";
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
import {
  type ConsentRecord,
  codeChallengeRule,
  createdAccountRule,
  type ItemList,
  type NewAccountFields,
  type PasskeyPurpose,
  passkeyChallengeRule,
  recentSearchRule,
  reminderRule,
  verifiedCodeRule,
} from "./responses";
import type { CallTimeout, ServiceRequest } from "./service-request";

export const STATUS_TIMEOUT_MS = 2000;

/** Fields to send as they are. */
export type Fields = Readonly<Record<string, unknown>>;

const send = (method: string, body?: unknown): HttpInit => ({
  method,
  ...(body !== undefined && { body: JSON.stringify(body) }),
});

const deviceHeader = (deviceId: string | undefined): HttpInit =>
  deviceId ? { headers: { "x-device-id": deviceId } } : {};

/** Its reader, `normaliseConfig`, looks at each field by itself. */
const configRule = map(anything);
const createdProfile = record({ id: text });
const openedSession = record({ sessionId: text });
const items = <Item>(item: Rule<Item>) => record({ items: list(item) });

/** One operation for each endpoint of the service, as thin as its table of paths and bodies. */
export function serviceOperations(api: ServiceRequest) {
  /** A response that its readers can't use counts as a service that failed. */
  function usable<Body>(rule: Rule<Body>, response: unknown): Body {
    const errors: string[] = [];
    const body = readValue(rule, response, errors);
    if (body === undefined) throw new ApiError(502, INVALID_RESPONSE, undefined, { errors });
    return body;
  }

  const read = async <Body>(rule: Rule<Body>, ...request: Parameters<ServiceRequest>): Promise<Body> =>
    usable(rule, await api(...request));

  /** Ends the session that the service has opened with a response that can't be used: nobody else knows of it. */
  async function start<Body>(rule: Rule<Body>, ...request: Parameters<ServiceRequest>): Promise<Body> {
    const response = await api(...request);
    try {
      return usable(rule, response);
    } catch (error) {
      const opened = readValue(openedSession, response);
      if (opened?.sessionId) stopSession(opened.sessionId).catch(() => {});
      throw error;
    }
  }

  const stopSession = (sessionId: string, positionSec?: number) =>
    api(playing(sessionId) + (positionSec === undefined ? "" : `?positionSec=${positionSec}`), {
      ...send("DELETE"),
      keepalive: true,
    });

  /** Null for a 404: another device, or an earlier request whose response was lost, has removed it already. */
  const remove = (path: string) =>
    api(path, send("DELETE")).catch((error: unknown) => {
      if (!(error instanceof ApiError) || error.status !== 404) throw error;
      return null;
    });

  const rowItem = (rowKey: string, itemId: string) => `/me/rows/${rowKey}/items/${component(itemId)}`;
  const profile = (profileId: string) => `/me/profiles/${component(profileId)}`;
  const title = (titleId: string) => `/titles/${component(titleId)}`;
  const playing = (sessionId: string) => `/playback/sessions/${component(sessionId)}`;
  const reminder = (programmeId: string) => `/me/reminders/${component(programmeId)}`;
  const listed = (titleId: string) => `/me/my-list/${component(titleId)}`;

  return {
    getConfig: (signal?: AbortSignal) => read(configRule, "/config", { signal }),
    getStatus: (signal?: AbortSignal, timeoutMs = STATUS_TIMEOUT_MS) =>
      read(statusAnswerRule, "/status", { signal }, { timeoutMs, retry: false }),
    getMe: (signal?: AbortSignal) => read(meRule, "/me", { signal }),
    getScreen: (key: string, query: ScreenQuery, signal?: AbortSignal) =>
      read(audienceScreenRule, `/screens/${key}${screenQueryString(query)}`, { signal }),

    getPersonalRow(rowKey: string, signal?: AbortSignal, { limit, sort }: PersonalRowOptions = {}) {
      const query = formQuery([
        ["limit", limit],
        ["sort", sort && sort !== "added" ? sort : undefined],
      ]);
      return read(personalRowRule, `/me/rows/${component(rowKey)}${query}`, { signal });
    },
    /** Returns what `restoreRowItem` takes to bring the item back; null when it was gone already. */
    removeRowItem: (rowKey: string, itemId: string) => remove(rowItem(rowKey, itemId)),
    restoreRowItem: (rowKey: string, itemId: string, item?: unknown, profileId?: string) =>
      api(rowItem(rowKey, itemId), {
        ...send("PUT", rowKey === "my-list" ? undefined : (item ?? undefined)),
        profileId,
      }),

    getMatches({ date, view }: { date?: string; view?: string } = {}, signal?: AbortSignal) {
      const query = formQuery([
        ["date", date || undefined],
        ["view", view && view !== "schedule" ? view : undefined],
      ]);
      return read(matchListRule, `/matches${query}`, { signal });
    },
    getMatch: (matchId: string, signal?: AbortSignal) =>
      read(matchItemRule, `/matches/${component(matchId)}`, { signal }),

    requestCode: (identifier: string, captchaToken: string, locale?: string) =>
      read(
        codeChallengeRule,
        "/auth/code",
        send("POST", { identifier, captchaToken, locale: locale || undefined }),
      ),
    verifyCode: (challengeId: string, code: string) =>
      read(verifiedCodeRule, "/auth/code/verify", send("POST", { challengeId, code })),
    signInWithPassword: (challengeId: string, password: string) =>
      api("/auth/password", send("POST", { challengeId, password })),
    createAccount: (challengeId: string, fields: NewAccountFields) =>
      read(createdAccountRule, "/auth/account", send("POST", { challengeId, ...fields })),
    resetPassword: (challengeId: string, password: string, signOutOtherDevices: boolean) =>
      api("/auth/password/reset", send("POST", { challengeId, password, signOutOtherDevices })),
    passkeyOptions: (purpose: PasskeyPurpose) =>
      read(passkeyChallengeRule, "/auth/passkey/options", send("POST", { purpose })),
    passkeyVerify: (challengeId: string, credential: unknown) =>
      api("/auth/passkey/verify", send("POST", { challengeId, credential })),
    logout: () => api("/auth/logout", { ...send("POST"), keepalive: true }),

    getProfiles: (signal?: AbortSignal) => api("/me/profiles", { signal }),
    createProfile: (fields?: Fields) => read(createdProfile, "/me/profiles", send("POST", fields)),
    updateProfile: (profileId: string, changes: Fields) => api(profile(profileId), send("PATCH", changes)),
    deleteProfile: (profileId: string) => remove(profile(profileId)),
    getProfilePolicy: (profileId: string, signal?: AbortSignal, timeout?: CallTimeout) =>
      read(kidsPolicyRule, `${profile(profileId)}/policy`, { signal }, timeout),
    setActiveProfile: (profileId: string, pin?: string) =>
      read(meRule, "/me/active-profile", send("PUT", { profileId, pin })),

    startPlayback: (titleId: string, params: PlaybackParams = {}) =>
      start(
        playbackDescriptorRule,
        `/playback/${component(titleId)}${playbackQueryString(params)}`,
        send("POST"),
      ),
    heartbeat: (sessionId: string, positionSec?: number) =>
      api(
        `${playing(sessionId)}/heartbeat`,
        send("POST", positionSec === undefined ? undefined : { positionSec }),
      ),
    stopSession,
    startLivePlayback: (channelId: string, slotId?: string, params: PlaybackParams = {}) =>
      start(
        liveDescriptorRule,
        `/playback/live/${component(channelId)}${playbackQueryString({ ...params, slotId })}`,
      ),

    getLive: (signal?: AbortSignal) => read(liveNowRule, "/live", { signal }),
    getGuide({ from, days }: GuideQuery = {}, signal?: AbortSignal) {
      const query = formQuery([
        ["from", from || undefined],
        ["days", days],
      ]);
      return read(guideSpanRule, `/guide${query}`, { signal });
    },
    listReminders: (signal?: AbortSignal) => read(items(reminderRule), "/me/reminders", { signal }),
    /** Nothing where the response doesn't hold the reminder: the service has set it all the same. */
    setReminder: async (programmeId: string) =>
      readValue(reminderRule, await api(reminder(programmeId), send("PUT"))),
    removeReminder: (programmeId: string) => remove(reminder(programmeId)),

    getTitle: (titleId: string, signal?: AbortSignal) => read(titlePageRule, title(titleId), { signal }),
    getSeasonEpisodes: (titleId: string, season: number, signal?: AbortSignal) =>
      read(seasonPageRule, `${title(titleId)}/seasons/${season}/episodes`, { signal }),
    getRelatedTitles: (titleId: string, signal?: AbortSignal) =>
      read(relatedListRule, `${title(titleId)}/related`, { signal }),
    addToMyList: (titleId: string) => api(listed(titleId), send("PUT")),
    removeFromMyList: (titleId: string) => remove(listed(titleId)),

    search: (params: SearchParams, signal?: AbortSignal) =>
      read(searchResultsRule, `/search${searchQueryString(params)}`, { signal }),
    searchSuggest: (q: string, signal?: AbortSignal) =>
      read(searchSuggestionsRule, `/search/suggest${searchQueryString({ q })}`, { signal }),
    getTrending: (signal?: AbortSignal) => read(trendingListRule, "/search/trending", { signal }),
    getRecentSearches: (signal?: AbortSignal) =>
      read(items(recentSearchRule), "/me/recent-searches", { signal }),
    /** Clears one search, or all of them without a query. */
    clearRecentSearches: (query?: string) =>
      remove(`/me/recent-searches${query === undefined ? "" : `?query=${component(query)}`}`),

    getPreferences: (signal?: AbortSignal) => read(accountPreferencesRule, "/me/preferences", { signal }),
    updatePreferences: (changes: Fields) =>
      read(accountPreferencesRule, "/me/preferences", send("PATCH", changes)),
    listDevices: (signal?: AbortSignal) => read(items(signedInDeviceRule), "/me/devices", { signal }),
    removeDevice: (deviceId: string) => remove(`/me/devices/${component(deviceId)}`),

    getConsent: ({ deviceId, ...query }: ConsentQuery & { deviceId?: string }, signal?: AbortSignal) =>
      read(consentAnswerRule, `/consent${consentQueryString(query)}`, { ...deviceHeader(deviceId), signal }),
    putConsent: ({ deviceId, choices, textVersion, platform, source }: ConsentRecord) =>
      read(consentAnswerRule, "/consent", {
        ...send("PUT", { choices, textVersion, platform, source }),
        ...deviceHeader(deviceId),
      }),

    // The last argument of these three is the profile whose marks and progress they carry (`HttpInit.profileId`).
    postSync: (batch?: ItemList<SyncChange>, profileId?: string) =>
      read(record({}, { accepted: list(text) }), "/me/sync", { ...send("POST", batch), profileId }),
    getSyncResults: (keys: readonly string[], signal?: AbortSignal, profileId?: string) =>
      read(items(syncResultRule), `/me/sync/results?keys=${keys.map(component).join(",")}`, {
        signal,
        profileId,
      }),
    getSyncState: (signal?: AbortSignal, profileId?: string) =>
      read(syncStateRule, "/me/sync/state", { signal, profileId }),
  };
}
