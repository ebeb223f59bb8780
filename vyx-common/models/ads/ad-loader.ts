import type { Timers, Unsubscribe } from "../ports/ports";
import type { ClientPlatform } from "../remote-config/catalogue";
import type { AdDeadline } from "./ad-deadline";
import type { AdFetch } from "./ad-fetch";
import type { AdMacros, Random } from "./ad-macros";
import { buildAdRequestUrl } from "./ad-request-url";
import { type BeaconFirer, createBeaconFirer } from "./beacon-firer";
import type { BreakLoadResult, LoadedAd } from "./loaded-ad";
import type { MediaPreference } from "./pick-media";
import { codeOf, VAST_ERROR, vastError } from "./vast-error";
import { createVastResolver, together } from "./vast-resolver";
import { readVmap, type VmapBreak } from "./vmap";
import { parseXml, type XmlElement } from "./xml";

export interface AdLoaderOptions {
  fetch: AdFetch;
  timers: Pick<Timers, "after">;
  platform: ClientPlatform;
  personalised: boolean;
  /** Personalised ads end with the viewer's consent, also within a film. */
  agrees?(): boolean;
  media?: MediaPreference;
  random?: Random;
  beacons?: BeaconFirer;
  macros?: AdMacros;
}

export interface AdLoader {
  loadSchedule(vmapUrl: string, deadline: AdDeadline): Promise<BreakLoadResult>;
  /** While ads were found the deadline runs on, until the first of them shows. */
  loadBreak(adBreak: Pick<VmapBreak, "sources" | "fallback">, deadline: AdDeadline): Promise<BreakLoadResult>;
}

const ABANDONED = new Error("Nobody waits for these ads any more.");
const isAbandoned = (error: unknown) => error === ABANDONED;

function ensureRunning(deadline: AdDeadline) {
  if (deadline.state() !== "running") throw ABANDONED;
}

/** The result of a load that ended early. */
function broken(error: unknown, deadline: AdDeadline): BreakLoadResult {
  const state = deadline.state();
  if (state !== "running") return { status: state === "timedOut" ? "timedOut" : "cancelled" };
  deadline.cancel();
  return { status: "failed", errorCode: codeOf(error) };
}

export function createAdLoader(options: AdLoaderOptions): AdLoader {
  const { fetch, media, beacons = createBeaconFirer(options) } = options;

  async function get(url: string, signal: AbortSignal): Promise<string | null> {
    try {
      const response = await fetch(url, { method: "GET", signal });
      return response.ok ? await response.text() : null;
    } catch {
      return null;
    }
  }

  async function requestXml(tag: string, deadline: AdDeadline): Promise<XmlElement> {
    const personalised = options.personalised && options.agrees?.() !== false;
    const macros = personalised ? options.macros : { ...options.macros, deviceId: undefined };
    const url = buildAdRequestUrl(tag, { ...options, personalised, macros });
    if (url === null) throw vastError(VAST_ERROR.schema);
    ensureRunning(deadline);
    const stops: Unsubscribe[] = [];
    const ended = new Promise<null>((resolve) => {
      const end = () => resolve(null);
      stops.push(deadline.onTimeout(end), deadline.onCancel(end));
    });
    const text = await Promise.race([get(url, deadline.signal), ended]);
    for (const stop of stops) stop();
    ensureRunning(deadline);
    if (text === null) throw vastError(VAST_ERROR.wrapperTimeout);
    return parseXml(text);
  }

  return {
    async loadSchedule(vmapUrl, deadline) {
      try {
        const breaks = readVmap(await requestXml(vmapUrl, deadline));
        ensureRunning(deadline);
        if (breaks.length > 0) return { status: "breaks", breaks };
      } catch (error) {
        return broken(error, deadline);
      }
      deadline.cancel();
      return { status: "empty", errorCode: VAST_ERROR.noAds };
    },

    async loadBreak({ sources, fallback = [] }, deadline) {
      let first: LoadedAd | undefined;
      const resolver = createVastResolver({
        request: (tag) => requestXml(tag, deadline),
        ensureWanted: () => ensureRunning(deadline),
        isAbandoned,
        beacons,
        media,
      });
      deadline.onTimeout(() => {
        if (first) beacons.fire(first.tracking.error, { errorCode: VAST_ERROR.mediaTimeout });
        else
          for (const urls of resolver.waiting) beacons.fire(urls, { errorCode: VAST_ERROR.wrapperTimeout });
      });

      async function resolveAll(from: typeof sources) {
        ensureRunning(deadline);
        const resolved = together(await Promise.all(from.map(resolver.resolveSource)));
        ensureRunning(deadline);
        return resolved;
      }

      try {
        let resolved = await resolveAll(sources);
        if (resolved.ads.length === 0 && fallback.length > 0) resolved = await resolveAll(fallback);
        first = resolved.ads[0];
        if (first) return { status: "ads", ads: resolved.ads };
        deadline.cancel();
        return resolved.failure ?? { status: "empty", errorCode: VAST_ERROR.noAds };
      } catch (error) {
        return broken(error, deadline);
      }
    },
  };
}
