import { type AdTracking, mergeTracking } from "./ad-tracking";
import type { BeaconFirer } from "./beacon-firer";
import type { LoadedAd, LoadFailure } from "./loaded-ad";
import { type MediaPreference, pickMedia } from "./pick-media";
import { type InlineVastAd, readVast, type VastAd, type VastDocument, type WrapperVastAd } from "./vast";
import { codeOf, VAST_ERROR, type VastErrorCode, vastError } from "./vast-error";
import type { BreakSource } from "./vmap";
import type { XmlElement } from "./xml";

export const MAX_WRAPPER_DEPTH = 5;
export const MAX_AD_FETCHES = 30;
/** Far more than the failures of real ads cause in one break. */
export const MAX_ERROR_BEACONS = 500;

/** The ads found on one way, or why there are none. */
export interface Resolved {
  ads: readonly LoadedAd[];
  failure?: LoadFailure;
}

export const together = (results: readonly Resolved[]): Resolved => ({
  ads: results.flatMap(({ ads }) => ads),
  failure: results.find(({ failure }) => failure)?.failure,
});

export interface VastResolverOptions {
  request(tag: string): Promise<XmlElement>;
  /** Throws once nobody waits for the ads any more, which ends everything here. */
  ensureWanted(): void;
  isAbandoned(error: unknown): boolean;
  beacons: BeaconFirer;
  media?: MediaPreference;
}

/** How a document was reached: by which wrappers, and what they allow. */
interface Road {
  depth: number;
  mayFollow: boolean;
  allowsMany: boolean;
  chain: readonly AdTracking[];
}

const errorUrls = (chain: readonly AdTracking[]) => chain.flatMap(({ error }) => error);

/** Follows the sources of one break to the ads behind them. */
export function createVastResolver(options: VastResolverOptions) {
  const { request, ensureWanted, isAbandoned, beacons, media } = options;
  /** The error addresses of those whose documents are on their way. */
  const waiting = new Set<readonly string[]>();
  let fetches = 0;
  let beaconsLeft = MAX_ERROR_BEACONS;

  function fail(status: LoadFailure["status"], errorCode: VastErrorCode, urls: readonly string[]): Resolved {
    beacons.fire(urls.slice(0, beaconsLeft), { errorCode });
    beaconsLeft = Math.max(0, beaconsLeft - urls.length);
    return { ads: [], failure: { status, errorCode } };
  }

  async function fetchVast(url: string, chainErrorUrls: readonly string[]): Promise<VastDocument> {
    fetches += 1;
    if (fetches > MAX_AD_FETCHES) throw vastError(VAST_ERROR.wrapperLimit);
    waiting.add(chainErrorUrls);
    try {
      return readVast(await request(url));
    } finally {
      waiting.delete(chainErrorUrls);
    }
  }

  async function resolveWrapper(ad: WrapperVastAd, road: Road): Promise<Resolved> {
    const urls = errorUrls(road.chain);
    if (!ad.tagUrl) return fail("failed", VAST_ERROR.schema, urls);
    if (!road.mayFollow || road.depth >= MAX_WRAPPER_DEPTH)
      return fail("failed", VAST_ERROR.wrapperLimit, urls);
    let document: VastDocument;
    try {
      document = await fetchVast(ad.tagUrl, urls);
    } catch (error) {
      if (isAbandoned(error)) throw error;
      return fail("failed", codeOf(error), urls);
    }
    return resolveDocument(document, {
      depth: road.depth + 1,
      mayFollow: ad.followAdditionalWrappers,
      allowsMany: road.allowsMany && ad.allowMultipleAds,
      chain: road.chain,
    });
  }

  function resolveInline({ id, linears }: InlineVastAd, chain: readonly AdTracking[]): Resolved {
    for (const { mediaFiles, durationSec, skipOffsetSec, tracking } of linears) {
      const chosen = pickMedia(mediaFiles, media);
      if (!chosen) continue;
      const heard = mergeTracking(...chain, tracking);
      return { ads: [{ id, media: chosen, durationSec, skipOffsetSec, tracking: heard }] };
    }
    const code = linears.length > 0 ? VAST_ERROR.mediaUnsupported : VAST_ERROR.linearity;
    return fail("empty", code, errorUrls(chain));
  }

  async function resolveAd(ad: VastAd, road: Road): Promise<Resolved> {
    ensureWanted();
    const chain = [...road.chain, ad.tracking];
    return ad.kind === "inline" ? resolveInline(ad, chain) : resolveWrapper(ad, { ...road, chain });
  }

  /** Takes ads from the list until one can be played. */
  async function firstPlayable(ads: VastAd[], road: Road): Promise<Resolved> {
    const failures: Resolved[] = [];
    for (let ad = ads.shift(); ad; ad = ads.shift()) {
      const resolved = await resolveAd(ad, road);
      if (resolved.ads.length > 0) return resolved;
      failures.push(resolved);
    }
    return together(failures);
  }

  async function resolveList(ads: readonly VastAd[], road: Road): Promise<Resolved> {
    const alone = ads.filter(({ sequence }) => sequence === null);
    const pod = ads
      .filter(({ sequence }) => sequence !== null)
      .sort((one, other) => (one.sequence ?? 0) - (other.sequence ?? 0));
    if (!road.allowsMany) {
      const { ads: found, failure } = await firstPlayable([...alone, ...pod], road);
      return { ads: found.slice(0, 1), failure };
    }
    if (pod.length === 0) return firstPlayable(alone, road);
    const slots = await Promise.all(pod.map((ad) => resolveAd(ad, road)));
    for (const [index, slot] of slots.entries()) {
      if (slot.ads.length > 0 || alone.length === 0) continue;
      const substitute = await firstPlayable(alone, road);
      if (substitute.ads.length > 0) slots[index] = substitute;
    }
    return together(slots);
  }

  async function resolveDocument({ ads, errorUrls: own }: VastDocument, road: Road): Promise<Resolved> {
    return ads.length > 0
      ? resolveList(ads, road)
      : fail("empty", VAST_ERROR.noAds, [...own, ...errorUrls(road.chain)]);
  }

  return {
    waiting: waiting as ReadonlySet<readonly string[]>,
    async resolveSource({ data, followRedirects, allowMultipleAds }: BreakSource): Promise<Resolved> {
      let document: VastDocument;
      try {
        document = data.kind === "tag" ? await fetchVast(data.url, []) : readVast(data.element);
      } catch (error) {
        if (isAbandoned(error)) throw error;
        return { ads: [], failure: { status: "failed", errorCode: codeOf(error) } };
      }
      return resolveDocument(document, {
        depth: 0,
        mayFollow: followRedirects,
        allowsMany: allowMultipleAds,
        chain: [],
      });
    },
  };
}
