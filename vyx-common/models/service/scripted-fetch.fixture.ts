import type { HttpFetch, HttpInit, HttpResponse } from "./http";

/** A response of the service in a test; "none" when it can't be reached, "silence" when it never answers. */
export type ScriptedAnswer =
  | { status?: number; json?: unknown; text?: string; headers?: Readonly<Record<string, string>> }
  | "none"
  | "silence";

export interface ScriptedRequest extends HttpInit {
  url: string;
  headers: Readonly<Record<string, string>>;
}

/** Devices say no more of a cancel than this; browsers call it an AbortError. */
const aborted = () => new Error("Fetch request has been canceled");

function answerOf(script: Exclude<ScriptedAnswer, string>): HttpResponse {
  const { status = 200, json } = script;
  const text = script.text ?? (json === undefined ? "" : JSON.stringify(json));
  const headers: Record<string, string> = {
    ...(json !== undefined && { "content-type": "application/json" }),
    ...script.headers,
  };
  let isRead = false;
  return {
    status,
    ok: status >= 200 && status < 300,
    headers: { get: (name) => headers[name.toLowerCase()] ?? null },
    async json() {
      if (isRead) throw new TypeError("Response body is already used.");
      isRead = true;
      return JSON.parse(text);
    },
  };
}

/** An HTTP client that answers as `script` says and keeps what it was asked. */
export function scriptedFetch(
  script: (request: ScriptedRequest, count: number) => ScriptedAnswer | Promise<ScriptedAnswer>,
): { fetch: HttpFetch; requests: ScriptedRequest[] } {
  const requests: ScriptedRequest[] = [];
  return {
    requests,
    async fetch(url, init) {
      const request = { ...init, url, headers: init.headers ?? {} };
      requests.push(request);
      const cancelled = new Promise<never>((_, reject) => {
        if (init.signal?.aborted) reject(aborted());
        init.signal?.addEventListener("abort", () => reject(aborted()), { once: true });
      });
      const answer = await Promise.race([script(request, requests.length), cancelled]);
      if (answer === "silence") return cancelled;
      if (answer === "none") throw new TypeError("Network request failed");
      return answerOf(answer);
    },
  };
}
