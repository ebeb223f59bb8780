export interface RetryPolicy {
  /** Repeats after the first attempt. */
  retries: number;
  baseMs: number;
  capMs: number;
}

export const DEFAULT_RETRY: RetryPolicy = { retries: 2, baseMs: 250, capMs: 2000 };

/** The version of the content release that this client reads. */
export const CONTENT_SCHEMA_VERSION = 1;
