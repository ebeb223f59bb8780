import type { ContentRequest, ContentResponse } from "./get-with-timeout";

interface Answer {
  status?: number;
  etag?: string;
  /** A JSON value, or bytes. */
  body?: unknown;
}

export const answerWith = ({ status = 200, etag, body }: Answer): ContentResponse => ({
  status,
  headers: { get: (name) => (name === "etag" ? (etag ?? null) : null) },
  json: async () => {
    if (body === undefined) throw new SyntaxError("Unexpected end of JSON input");
    return body;
  },
  arrayBuffer: async () => (body as Uint8Array<ArrayBuffer>).buffer,
});

export interface ContentHost {
  fetch(url: string, request: ContentRequest): Promise<ContentResponse>;
  readonly requests: { url: string; headers: Readonly<Record<string, string>>; signal: AbortSignal }[];
  /** Answers every request from now on; without a response the host is silent. */
  answers: (() => Answer) | undefined;
}

export function createContentHost(): ContentHost {
  const host: ContentHost = {
    requests: [],
    answers: undefined,
    fetch(url, { headers, signal }) {
      host.requests.push({ url, headers, signal });
      const { answers } = host;
      if (answers) return Promise.resolve().then(() => answerWith(answers()));
      return new Promise((_, reject) => {
        signal.addEventListener("abort", () => reject(new Error("aborted")));
      });
    },
  };
  return host;
}
