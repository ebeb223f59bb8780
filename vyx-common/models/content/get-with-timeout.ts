import type { Timers } from "../ports";

export interface ContentResponse {
  readonly status: number;
  readonly headers: { get(name: string): string | null };
  json(): Promise<unknown>;
  arrayBuffer(): Promise<ArrayBuffer>;
}

export interface ContentRequest {
  method: "GET";
  headers: Readonly<Record<string, string>>;
  signal: AbortSignal;
}

export type ContentFetch = (url: string, request: ContentRequest) => Promise<ContentResponse>;

/** Nothing when no whole response came in time; the time-out covers the reading of the body as well. */
export async function getWithTimeout<Body>(
  fetch: ContentFetch,
  url: string,
  headers: Readonly<Record<string, string>>,
  clock: Timers,
  timeoutMs: number,
  readBody: (response: ContentResponse) => Promise<Body>,
): Promise<readonly [response: ContentResponse, body: Body] | undefined> {
  const controller = new AbortController();
  let cancelTimer = () => {};
  const timeout = new Promise<undefined>((resolve) => {
    cancelTimer = clock.after(timeoutMs, () => {
      resolve(undefined);
      controller.abort();
    });
  });
  const request = async () => {
    try {
      const response = await fetch(url, { method: "GET", headers, signal: controller.signal });
      return [response, await readBody(response)] as const;
    } catch {
      return undefined;
    }
  };
  try {
    return await Promise.race([request(), timeout]);
  } finally {
    cancelTimer();
  }
}
