/** The code of an `ApiError` with status 0: the service gave no response. */
export const NETWORK_ERROR = "NETWORK";

/** The code of a request that was held back, because another profile is active than the one it belongs to. */
export const PROFILE_CHANGED = "PROFILE_CHANGED";

/** The code of a response that lacks what its readers need. */
export const INVALID_RESPONSE = "INVALID_RESPONSE";

/** A failure of a service call: an error status, or no response (status 0). */
export class ApiError extends Error {
  override readonly name = "ApiError";

  constructor(
    readonly status: number,
    readonly code: string,
    readonly supportCode?: string,
    readonly details?: unknown,
    readonly errorId?: string,
    readonly retryAfterMs?: number,
  ) {
    super(`${status} ${code}`);
  }
}

/** Whether a request failed without a decision of the service, which may have carried it out all the same. */
export const noAnswer = (error: unknown): boolean =>
  !(error instanceof ApiError) || error.status === 0 || error.status >= 500;

/** A call rejects with this after its caller has cancelled it. */
export const abortError = (): Error =>
  Object.assign(new Error("The operation was aborted."), { name: "AbortError" });

/** True for a caller's own cancel, which is no failure. */
export function isAbortError(value: unknown): boolean {
  return typeof value === "object" && value !== null && (value as { name?: unknown }).name === "AbortError";
}

/** The reference that the service gives for support. */
export function supportCode(error: unknown): string | undefined {
  return error instanceof ApiError ? error.supportCode : undefined;
}
