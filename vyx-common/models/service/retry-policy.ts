export interface RetryPolicy {
  /** Repeats after the first attempt. */
  retries: number;
  baseMs: number;
  capMs: number;
}

export const DEFAULT_RETRY: RetryPolicy = { retries: 2, baseMs: 250, capMs: 2000 };

/** A setting that is left out or undefined is the usual one. */
export const retryPolicy = ({
  retries = DEFAULT_RETRY.retries,
  baseMs = DEFAULT_RETRY.baseMs,
  capMs = DEFAULT_RETRY.capMs,
}: Partial<RetryPolicy> = {}): RetryPolicy => ({ retries, baseMs, capMs });

const OVERLOADED = new Set([429, 502, 503, 504]);

/** Whether a response of this status, or no response, may be different the next time. */
export const mayRepeat = (status: number | undefined): boolean =>
  status === undefined || OVERLOADED.has(status);

/** The delay that a "retry-after" header asks for: seconds, or an HTTP date. */
export function parseRetryAfter(value: string | null | undefined, nowMs: number): number | undefined {
  const text = value?.trim();
  if (!text) return undefined;
  if (/^\d+$/.test(text)) return Number(text) * 1000;
  const date = Date.parse(text);
  return Number.isNaN(date) ? undefined : Math.max(0, date - nowMs);
}

/** How long to wait before the next repeat, or nothing when the service asks for more than the policy allows. */
export function repeatDelayMs(
  policy: RetryPolicy,
  repeats: number,
  random: number,
  retryAfterMs: number | undefined,
): number | undefined {
  if (retryAfterMs !== undefined && retryAfterMs > policy.capMs) return undefined;
  const jitter = random * Math.min(policy.capMs, policy.baseMs * 2 ** repeats);
  return Math.max(jitter, retryAfterMs ?? 0);
}
