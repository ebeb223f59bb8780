import type { IncomingHttpHeaders } from "node:http";

export interface LoggedRequest {
  at: string;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** Null until the response is sent. */
  status: number | null;
}

const MAX_ENTRIES = 5000;

export function createRequestLog() {
  let entries: LoggedRequest[] = [];
  return {
    add(entry: LoggedRequest) {
      entries.push(entry);
      if (entries.length > MAX_ENTRIES) entries.shift();
    },
    list: (): readonly LoggedRequest[] => entries,
    clear() {
      entries = [];
    },
  };
}

export type RequestLog = ReturnType<typeof createRequestLog>;
