import type { RequestOutcome } from "vyx-common/models/ports";
import {
  type ApiClient,
  createApiClient,
  createServiceClock,
  createServiceContact,
  parseRetryAfter as readRetryAfter,
  type ServiceContact,
} from "vyx-common/models/service";
import { createTokenSession, type TokenSession } from "vyx-common/models/session";
import { isTV } from "../platform/device";
import { inOneTab } from "../platform/one-tab";
import { createSecureStore } from "../platform/storage/secure-store";
import { createStorage } from "../platform/storage/storage";

export {
  ApiError,
  isAbortError,
  NETWORK_ERROR,
  screenQueryString,
  searchQueryString,
} from "vyx-common/models/service";

export interface SignInDevice {
  platform: "android" | "android_tv";
  deviceId(): Promise<string>;
}

type NetworkReporter = (reached: boolean, request: RequestOutcome) => void;

let baseUrl = "";
let locale = "ar";
let reportNetwork: NetworkReporter = () => {};
let sessionEnded = () => {};
let profileMissing = () => {};
let device: SignInDevice | undefined;
let session: TokenSession | undefined;

const elapsedMs = () => performance.now();
const clock = createServiceClock({ now: Date.now, elapsedMs });
/** The time by the service's clock, in ms. */
export const serviceNow = clock.now;

const contact = createServiceContact();
export const serviceContact: ServiceContact = contact;

const platformFetch = contact.follow(async (url, init) => {
  const sentAt = elapsedMs();
  const response = await fetch(url, init);
  // A cache may return the time at which it got the response.
  const isCached = Number(response.headers.get("age")) > 0;
  if (!isCached) clock.responded(response.headers.get("date"), sentAt);
  return response;
});

function tokenSession(): TokenSession {
  session ??= createTokenSession({
    fetch: platformFetch,
    secureStore: createSecureStore(createStorage()),
    baseUrl: () => baseUrl,
    platform: device?.platform ?? (isTV() ? "android_tv" : "android"),
    deviceId: async () => device?.deviceId(),
    now: Date.now,
    keepsProfile: true,
    inOneTab,
    onEnded: () => sessionEnded(),
    onRenewal: (isRenewed) => (isRenewed ? contact.forget() : contact.lose()),
  });
  return session;
}

const buildClient = () =>
  createApiClient({
    baseUrl,
    locale,
    fetch: (url, init) => tokenSession().fetch(url, init),
    onNetwork: (reached, request) => reportNetwork(reached, request),
    onRefused: ({ code }) => {
      if (code === "PROFILE_REQUIRED") profileMissing();
    },
  });

let client = buildClient();

/** Calls that are running finish against the earlier address. */
export function setBffBaseUrl(url: string): void {
  baseUrl = url;
  client = buildClient();
}

/** The language of every response. The boot sets it before the first request; until then it is the market's own. */
export function setClientLocale(next: string): void {
  locale = next;
  client.setLocale(next);
}

export function setNetworkReporter(reporter: NetworkReporter): void {
  reportNetwork = reporter;
}

export function setSignInDevice(next: SignInDevice): void {
  device = next;
  session = undefined;
}

export const signInDevice = (): SignInDevice | undefined => device;

export function setSessionEndedHandler(handler: () => void): void {
  sessionEnded = handler;
}

/** Called when the service doesn't know the profile that requests leave for. */
export function setProfileMissingHandler(handler: () => void): void {
  profileMissing = handler;
}

export const hasHeldSession = (): Promise<boolean> => tokenSession().hasSession();

/** Nobody is signed in on this device. False until `hasHeldSession` has read it, and where it can't be read. */
export const isSignedOut = (): boolean => tokenSession().isSignedOut();

/** The viewer tries again, and isn't held up by what has failed before. */
export const retryNow = (): void => tokenSession().retryNow();

/** From now on requests leave for this profile. */
export const setRequestProfile = (profileId: string | null): void =>
  tokenSession().setActiveProfile(profileId);

export function resetSessionForTests(): void {
  session = undefined;
}

type Operation = (...args: unknown[]) => unknown;

const forward =
  (name: keyof ApiClient): Operation =>
  (...args) =>
    (client[name] as Operation)(...args);

const names = Object.keys(client) as (keyof ApiClient)[];

/** A stable client object: its members always call the current client. */
export const apiClient = Object.freeze({
  ...Object.fromEntries(names.map((name) => [name, forward(name)])),
  setLocale: setClientLocale,
}) as ApiClient;

export const {
  api,
  getConfig,
  getStatus,
  getMe,
  getScreen,
  getPersonalRow,
  removeRowItem,
  restoreRowItem,
  getMatches,
  getMatch,
  requestCode,
  verifyCode,
  signInWithPassword,
  createAccount,
  resetPassword,
  passkeyOptions,
  passkeyVerify,
  getProfiles,
  createProfile,
  updateProfile,
  deleteProfile,
  getProfilePolicy,
  setActiveProfile,
  logout,
  startPlayback,
  heartbeat,
  stopSession,
  startLivePlayback,
  getLive,
  getGuide,
  listReminders,
  setReminder,
  removeReminder,
  getTitle,
  getSeasonEpisodes,
  getRelatedTitles,
  addToMyList,
  removeFromMyList,
  search,
  searchSuggest,
  getTrending,
  getRecentSearches,
  clearRecentSearches,
  getPreferences,
  updatePreferences,
  listDevices,
  removeDevice,
} = apiClient;

export const parseRetryAfter = (value: string | null | undefined, nowMs = Date.now()): number | undefined =>
  readRetryAfter(value, nowMs);
