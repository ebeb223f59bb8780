import type { Timers } from "../ports/ports";
import type { AdFetch } from "./ad-fetch";
import { expandMacros, type Random } from "./ad-macros";
import { VAST_ERROR } from "./vast-error";
import { isWebUrl, MAX_URL_CHARS } from "./web-url";

export const BEACON_TIMEOUT_MS = 10_000;

export interface BeaconFirer {
  fire(urls: readonly string[], options?: { errorCode?: number }): void;
}

export interface BeaconOptions {
  fetch: AdFetch;
  timers: Pick<Timers, "after">;
  random?: Random;
  timeoutMs?: number;
}

/** Reports events to ad servers. Nothing waits for the responses, or depends on them. */
export function createBeaconFirer(options: BeaconOptions): BeaconFirer {
  const { fetch, timers, random, timeoutMs = BEACON_TIMEOUT_MS } = options;

  async function send(url: string) {
    const request = new AbortController();
    const cancel = timers.after(timeoutMs, () => request.abort());
    try {
      await undefined;
      await fetch(url, { method: "GET", signal: request.signal });
    } catch {
      // It is lost, and that is all.
    } finally {
      cancel();
      // The response may have no end.
      request.abort();
    }
  }

  return {
    fire(urls, { errorCode = VAST_ERROR.undefined } = {}) {
      for (const url of urls) {
        if (url.length > MAX_URL_CHARS) continue;
        const expanded = expandMacros(url, { errorCode, random });
        if (isWebUrl(expanded)) void send(expanded);
      }
    },
  };
}
