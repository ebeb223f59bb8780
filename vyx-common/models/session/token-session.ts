import type { SecureStore } from "../ports";
import {
  ApiError,
  abortError,
  type HttpFetch,
  type HttpInit,
  type HttpResponse,
  PROFILE_CHANGED,
  parseRetryAfter,
  REFRESH_PATH,
} from "../service";
import { isRecord } from "../values";
import { createHeldSession, type Held, holdsTokens, isText } from "./held-session";
import { createRenewalPause } from "./renewal-pause";
import { changeOf, endsSession } from "./session-change";

/** An access token that ends sooner than this is renewed before it is used. */
export const RENEW_BEFORE_MS = 30_000;
const RENEWAL_TIMEOUT_MS = 15_000;

export interface TokenSessionOptions {
  fetch: HttpFetch;
  secureStore: SecureStore;
  /** Read at every request. */
  baseUrl: () => string;
  /** The "x-client-platform" header. */
  platform: string;
  deviceId: () => Promise<string | null | undefined>;
  now: () => number;
  /**
   * After the sign-in, only `setActiveProfile` changes the profile, not what the service reports: requests and screen
   * can then change together.
   */
  keepsProfile?: boolean;
  /** Runs a renewal while no other tab that shares the secure store runs one. */
  inOneTab?: (work: () => Promise<void>) => Promise<void>;
  /** Called when a session that was held ends. */
  onEnded?: () => void;
  /** Called when the session was renewed, and when a request can't leave because it wasn't. */
  onRenewal?: (isRenewed: boolean) => void;
}

export interface TokenSession {
  /**
   * Sends a request in the session: with its headers and a fresh access token, repeated once when the service had
   * revoked that token. The tokens that come with the response are taken before it is handed on.
   */
  fetch: HttpFetch;
  /** From now on requests leave for this profile. */
  setActiveProfile(profileId: string | null): void;
  hasSession(): Promise<boolean>;
  /** Nobody is signed in here: the device was read and holds no session. */
  isSignedOut(): boolean;
  /** The viewer tries again: the next request may renew the session, however often that has failed. */
  retryNow(): void;
  clear(): Promise<void>;
}

/** "refused": the refresh token isn't valid any more. "unavailable": the service can't say. */
type Renewal = "renewed" | "refused" | "unavailable";

/** Settles as `work` does, or rejects as soon as the signal fires. */
function unlessAborted<Result>(work: Promise<Result>, signal: AbortSignal | undefined): Promise<Result> {
  if (!signal) return work;
  return new Promise((resolve, reject) => {
    const abort = () => reject(abortError());
    if (signal.aborted) abort();
    else signal.addEventListener("abort", abort, { once: true });
    work.then(resolve, reject).finally(() => signal.removeEventListener("abort", abort));
  });
}

function withRefreshToken(body: string | undefined, refreshToken: string): string {
  let given: unknown;
  try {
    given = JSON.parse(body ?? "");
  } catch {
    // Sent with the token alone.
  }
  return JSON.stringify({ ...(isRecord(given) && given), refreshToken });
}

/** Why a request that was made in the session `epoch` can't leave in the one held now. */
function refusalOf(held: Held, epoch: number, profileId: string | undefined): Error | undefined {
  const hasChanged = held.epoch !== epoch;
  const isAnothers = held.activeProfile !== undefined && held.activeProfile !== profileId;
  if (profileId && (hasChanged || isAnothers)) return new ApiError(409, PROFILE_CHANGED);
  // Without a session in place of the earlier one, the request leaves as a guest's.
  return hasChanged && holdsTokens(held)
    ? new TypeError("Network request failed: the session has changed")
    : undefined;
}

export function createTokenSession(options: TokenSessionOptions): TokenSession {
  const session = createHeldSession(options);
  const current = session.current;
  let renewing: { epoch: number; outcome: Promise<Renewal> } | undefined;
  const pause = createRenewalPause(options.now);
  let refusedToken: string | undefined;

  async function readDeviceId(): Promise<string | undefined> {
    try {
      return (await options.deviceId()) || undefined;
    } catch {
      return undefined;
    }
  }

  function headersFor(given: HttpInit["headers"], deviceId: string | undefined, held = current()) {
    const headers: Record<string, string> = {};
    for (const [name, value] of Object.entries(given ?? {})) headers[name.toLowerCase()] = value;
    delete headers.authorization;
    headers["x-client-platform"] = options.platform;
    if (deviceId) headers["x-device-id"] = deviceId;
    const { pending, activeProfile } = held;
    if (pending) headers["x-auth-pending"] = pending;
    if (activeProfile) headers["x-active-profile"] = activeProfile;
    return headers;
  }

  async function requestRenewal(): Promise<Renewal> {
    const { epoch, refreshToken } = current();
    if (!refreshToken) return "refused";
    const deadline = new AbortController();
    const timer = setTimeout(() => deadline.abort(), RENEWAL_TIMEOUT_MS);
    try {
      const deviceId = await unlessAborted(readDeviceId(), deadline.signal);
      const json = { accept: "application/json", "content-type": "application/json" };
      const response = await options.fetch(options.baseUrl() + REFRESH_PATH, {
        method: "POST",
        headers: headersFor(json, deviceId),
        body: JSON.stringify({ refreshToken }),
        credentials: "omit",
        signal: deadline.signal,
      });
      const failed = (): Renewal => {
        pause.failed(parseRetryAfter(response.headers.get("retry-after"), options.now()));
        return "unavailable";
      };
      const isRefused = response.status === 401;
      if (!isRefused && !response.ok) return failed();
      const change = isRefused ? { ended: true } : await unlessAborted(changeOf(response), deadline.signal);
      if (current().epoch !== epoch) return "refused";
      if (change && endsSession(change)) {
        return (await session.refuse(refreshToken)) ? await requestRenewal() : "refused";
      }
      if (!isText(change?.accessToken)) return failed();
      session.apply(change, false);
      pause.end();
      refusedToken = undefined;
      options.onRenewal?.(true);
      return "renewed";
    } catch {
      return "unavailable";
    } finally {
      clearTimeout(timer);
    }
  }

  /** The next tab waits until it can read the new token. */
  const renewInTurn = (inOneTab: NonNullable<TokenSessionOptions["inOneTab"]>) =>
    new Promise<Renewal>((resolve) => {
      inOneTab(async () => {
        resolve(await requestRenewal());
        await session.saved();
      }).catch(() => resolve("unavailable"));
    });

  /** Concurrent callers share one renewal. */
  function renew(): Promise<Renewal> {
    const { epoch } = current();
    if (renewing?.epoch === epoch) return renewing.outcome;
    if (pause.isOn()) return Promise.resolve("unavailable");
    const started = { epoch, outcome: options.inOneTab ? renewInTurn(options.inOneTab) : requestRenewal() };
    renewing = started;
    started.outcome.then(() => {
      if (renewing === started) renewing = undefined;
    });
    return started.outcome;
  }

  /** Whether the access token is still valid after this time. */
  function isValidFor(ms: number): boolean {
    const { accessToken } = current();
    return (
      accessToken !== undefined &&
      accessToken.token !== refusedToken &&
      accessToken.until - options.now() >= ms
    );
  }

  /** A request as it leaves in a session. */
  function requestIn(
    held: Held,
    path: string,
    { profileId, ...init }: HttpInit,
    deviceId?: string,
  ): HttpInit {
    const headers = headersFor(init.headers, deviceId, held);
    if (profileId) headers["x-active-profile"] = profileId;
    if (held.accessToken) headers.authorization = `Bearer ${held.accessToken.token}`;
    const request: HttpInit = { ...init, headers, credentials: "omit" };
    const carriesToken =
      /\/v1\/auth\/(refresh|logout)\/?$/.test(path) && init.method?.toUpperCase() === "POST";
    if (carriesToken && held.refreshToken) {
      request.body = withRefreshToken(init.body, held.refreshToken);
      headers["content-type"] = "application/json";
    }
    return request;
  }

  /** Sends once, and says with which access token. */
  async function send(url: string, path: string, init: HttpInit, epoch: number) {
    const deviceId = await unlessAborted(readDeviceId(), init.signal);
    if (init.signal?.aborted) throw abortError();

    // Nothing waits from here until the request leaves: it goes in the session, and for the profile, checked here.
    const held = current();
    const refusal = refusalOf(held, epoch, init.profileId);
    if (refusal) throw refusal;

    const response = await unlessAborted(
      options.fetch(url, requestIn(held, path, init, deviceId)),
      init.signal,
    );
    return { response, accessToken: held.accessToken };
  }

  function failNotRenewed(epoch: number, { profileId }: HttpInit): never {
    const refusal = refusalOf(current(), epoch, profileId);
    if (refusal) throw refusal;
    options.onRenewal?.(false);
    throw new TypeError("Network request failed: the session could not be renewed");
  }

  async function sendRenewed(
    url: string,
    path: string,
    init: HttpInit,
    epoch: number,
  ): Promise<HttpResponse> {
    if (current().refreshToken && !isValidFor(RENEW_BEFORE_MS)) {
      const renewal = await unlessAborted(renew(), init.signal);
      if (renewal === "unavailable" && !isValidFor(0)) failNotRenewed(epoch, init);
    }
    const first = await send(url, path, init, epoch);
    const held = current();
    if (first.response.status !== 401 || !held.refreshToken || held.epoch !== epoch) return first.response;

    refusedToken = first.accessToken?.token;
    const renewedMeanwhile = held.accessToken?.token !== refusedToken;
    const renewal = renewedMeanwhile ? "renewed" : await unlessAborted(renew(), init.signal);
    if (renewal === "unavailable") failNotRenewed(epoch, init);
    return renewal === "renewed" ? (await send(url, path, init, epoch)).response : first.response;
  }

  /** Whoever signs out is signed out here at once, whatever the service says and if it says nothing. */
  async function logOut(url: string, path: string, init: HttpInit, epoch: number): Promise<HttpResponse> {
    const newest = session.newest();
    const ended = current().epoch === epoch ? session.end() : undefined;
    const [held, deviceId] = await unlessAborted(Promise.all([newest, readDeviceId()]), init.signal);
    const response = await unlessAborted(
      options.fetch(url, requestIn(held, path, init, deviceId)),
      init.signal,
    );
    await unlessAborted(ended ?? Promise.resolve(), init.signal);
    return response;
  }

  async function sessionFetch(url: string, init: HttpInit): Promise<HttpResponse> {
    const baseUrl = options.baseUrl();
    if (!baseUrl || !url.startsWith(`${baseUrl}/v1/`)) return options.fetch(url, init);
    const path = url.slice(baseUrl.length).split(/[?#]/, 1)[0] ?? "";
    const isAuth = path.includes("/v1/auth/");
    const { epoch } = current();

    await unlessAborted(session.load(), init.signal);
    if (/\/v1\/auth\/logout\/?$/.test(path)) return logOut(url, path, init, epoch);
    const response = isAuth
      ? (await send(url, path, init, epoch)).response
      : await sendRenewed(url, path, init, epoch);
    const change = await unlessAborted(changeOf(response), init.signal);
    if (change && current().epoch === epoch) {
      const isSignIn = isAuth && !path.includes(REFRESH_PATH);
      const stored = session.apply(change, isSignIn);
      if (current().epoch !== epoch) {
        pause.end();
        refusedToken = undefined;
        // Whoever signs in stays signed in, however soon the application ends after that.
        await unlessAborted(stored, init.signal);
      }
    }
    return response;
  }

  return {
    fetch: sessionFetch,
    setActiveProfile: session.setActiveProfile,
    async hasSession() {
      await session.load();
      return current().refreshToken !== undefined;
    },
    isSignedOut: session.isSignedOut,
    retryNow: pause.skip,
    clear: session.end,
  };
}
