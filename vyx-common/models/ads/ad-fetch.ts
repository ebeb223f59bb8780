/** Requests an ad server. Nothing in the request itself identifies the viewer. */
export type AdFetch = (
  url: string,
  init: { method: "GET"; signal: AbortSignal },
) => Promise<{ readonly ok: boolean; text(): Promise<string> }>;
