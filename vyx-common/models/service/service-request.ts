import type { RequestOutcome } from "../ports/ports";
import { ApiError, abortError, NETWORK_ERROR } from "./api-error";
import type { HttpFetch, HttpInit, HttpResponse } from "./http";
import { responsiveTimeout } from "./responsive-timeout";
import { mayRepeat, parseRetryAfter, type RetryPolicy, repeatDelayMs, retryPolicy } from "./retry-policy";

export const ATTEMPT_TIMEOUT_MS = 15_000;

export interface ApiClientOptions {
  /** Without the version. Empty or missing makes every call fail at once. */
  baseUrl?: string;
  fetch: HttpFetch;
  /** Called once for each call, unless the caller cancelled it. */
  onNetwork?: (reached: boolean, request: RequestOutcome) => void;
  /** Called with every refusal, before the caller gets it. */
  onRefused?: (refusal: ApiError) => void;
  /** For each attempt. */
  timeoutMs?: number;
  retry?: Partial<RetryPolicy>;
  /** The "accept-language" header until `setLocale` is called. */
  locale?: string;
  now?: () => number;
  sleep?: (ms: number) => Promise<void>;
  random?: () => number;
}

/** Milliseconds for each attempt, or both that and whether the call may be repeated. */
export type CallTimeout = number | { timeoutMs?: number; retry?: boolean };

/** One call of the service: a path with its query, below the version. An empty response gives undefined. */
export type ServiceRequest = (path: string, init?: HttpInit, timeout?: CallTimeout) => Promise<unknown>;

export interface ServiceRequests {
  setLocale(locale: string): void;
  api: ServiceRequest;
}

/** Whoever keeps a response is not to keep the tokens that came with it. */
function withoutSession(body: unknown): unknown {
  if (typeof body !== "object" || body === null || !Object.hasOwn(body, "session")) return body;
  const { session, ...rest } = body as Record<string, unknown>;
  return rest;
}

const defaultSleep = (ms: number) =>
  new Promise<void>((resolve) => {
    setTimeout(resolve, ms);
  });

export function createServiceRequest(options: ApiClientOptions): ServiceRequests {
  const { baseUrl, onNetwork, now = Date.now, sleep = defaultSleep, random = Math.random } = options;
  const policy = retryPolicy(options.retry);
  let locale = options.locale ?? "en";

  function headersFor(init: HttpInit): Record<string, string> {
    const headers: Record<string, string> = { "cache-control": "no-cache" };
    if (init.body !== undefined) headers["content-type"] = "application/json";
    for (const [name, value] of Object.entries(init.headers ?? {})) headers[name.toLowerCase()] = value;
    headers["accept-language"] = locale;
    return headers;
  }

  /** Returns nothing when no response came. */
  async function attempt(url: string, init: HttpInit, timeoutMs: number): Promise<HttpResponse | undefined> {
    const controller = new AbortController();
    const cancel = () => controller.abort();
    const stopTimeout = responsiveTimeout(timeoutMs, cancel);
    // A signal that has fired already doesn't fire again.
    if (init.signal?.aborted) cancel();
    else init.signal?.addEventListener("abort", cancel, { once: true });
    try {
      return await options.fetch(url, { ...init, signal: controller.signal });
    } catch (error) {
      if (error instanceof ApiError) throw error;
      // Only the signal tells: on devices the error of a cancelled request looks like any other.
      if (init.signal?.aborted) throw abortError();
      return undefined;
    } finally {
      stopTimeout();
      init.signal?.removeEventListener("abort", cancel);
    }
  }

  const retryAfterOf = (response: HttpResponse) =>
    parseRetryAfter(response.headers.get("retry-after"), now());

  async function send(url: string, init: HttpInit, timeoutMs: number, repeats: number) {
    for (let repeated = 0; ; repeated++) {
      const response = await attempt(url, init, timeoutMs);
      if (repeated >= repeats || init.signal?.aborted || !mayRepeat(response?.status)) return response;
      const delayMs = repeatDelayMs(policy, repeated, random(), response && retryAfterOf(response));
      if (delayMs === undefined) return response;
      await sleep(delayMs);
      if (init.signal?.aborted) return response;
    }
  }

  async function failureOf(response: HttpResponse): Promise<ApiError> {
    const body = (await response.json().catch(() => null)) as { error?: Record<string, unknown> } | null;
    const { code, supportCode, details, id } = body?.error ?? {};
    return new ApiError(
      response.status,
      typeof code === "string" ? code : "INTERNAL",
      typeof supportCode === "string" ? supportCode : undefined,
      details,
      typeof id === "string" ? id : undefined,
      retryAfterOf(response),
    );
  }

  return {
    setLocale(next) {
      locale = next;
    },

    async api(path, init = {}, timeout = {}) {
      const call = typeof timeout === "number" ? { timeoutMs: timeout } : timeout;
      const method = (init.method ?? "GET").toUpperCase();
      const repeats = method === "GET" && call.retry !== false ? policy.retries : 0;
      const prepared = { ...init, headers: headersFor(init) };

      const response = baseUrl
        ? await send(
            `${baseUrl}/v1${path}`,
            prepared,
            call.timeoutMs ?? options.timeoutMs ?? ATTEMPT_TIMEOUT_MS,
            repeats,
          )
        : undefined;
      if (!response) {
        onNetwork?.(false, { method, path });
        throw new ApiError(0, NETWORK_ERROR);
      }
      onNetwork?.(true, { method, path, status: response.status });
      if (!response.ok) {
        const refusal = await failureOf(response);
        options.onRefused?.(refusal);
        throw refusal;
      }
      return response.status === 204 ? undefined : withoutSession(await response.json());
    },
  };
}
