/** Asks an ad server. It never learns who the viewer is from the request itself. */
export type AdFetch = (
  url: string,
  init: { method: "GET"; signal: AbortSignal },
) => Promise<{ readonly ok: boolean; text(): Promise<string> }>;
