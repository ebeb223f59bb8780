import type { SessionChange } from "vyx-common/models/session";

export interface Answer {
  status: number;
  headers?: Record<string, string>;
  /** Sent as JSON. */
  json?: unknown;
  /** Sent as it is, under the type that `headers` gives. */
  raw?: string | Buffer;
}

export const ok = (json: unknown): Answer => ({ status: 200, json });

export const noContent = (): Answer => ({ status: 204 });

export interface RefusalDetails {
  attemptsLeft?: number;
  retryAfterSec?: number;
  [name: string]: unknown;
}

export function refuse(status: number, code: string, details?: RefusalDetails): Answer {
  const wait = details?.retryAfterSec;
  return {
    status,
    ...(wait === undefined ? {} : { headers: { "retry-after": String(wait) } }),
    json: { error: { code, details } },
  };
}

export const notFound = () => refuse(404, "NOT_FOUND");

/** Hands the session change over in a header, for the body is taken or absent. */
export function withSession(answer: Answer, change: SessionChange): Answer {
  const header = Buffer.from(JSON.stringify(change)).toString("base64url");
  return { ...answer, headers: { ...answer.headers, "x-session": header } };
}
