import { clockValue, percentValue } from "./ad-offset";
import { AD_TRACKING_EVENTS, type AdTracking, mergeTracking } from "./ad-tracking";
import { VAST_ERROR, vastError } from "./vast-error";
import { childOf, childrenOf, textOf, type XmlElement } from "./xml";

export interface VastMediaFile {
  url: string;
  /** In lower case. */
  mimeType: string;
  width: number | null;
  height: number | null;
  bitrateKbps: number | null;
  /** A program that wants to run in the player, not a film. */
  vpaid: boolean;
}

export interface VastLinear {
  durationSec: number | null;
  skipOffsetSec: number | null;
  mediaFiles: readonly VastMediaFile[];
  tracking: AdTracking;
}

interface AnyVastAd {
  id: string;
  /** Its place in a pod; null for an ad that stands alone. */
  sequence: number | null;
  tracking: AdTracking;
}

export interface InlineVastAd extends AnyVastAd {
  kind: "inline";
  linears: readonly VastLinear[];
}

/** Leads to another document. */
export interface WrapperVastAd extends AnyVastAd {
  kind: "wrapper";
  tagUrl: string;
  followAdditionalWrappers: boolean;
  allowMultipleAds: boolean;
}

export type VastAd = InlineVastAd | WrapperVastAd;

export interface VastDocument {
  ads: readonly VastAd[];
  errorUrls: readonly string[];
}

// Far above what ad servers send. Each ad that fails is reported to every address of its whole chain.
const MAX_ADS = 100;
const MAX_URLS_PER_EVENT = 50;

const VERSION = /^\s*[234][.\d]*\s*$/;
const NO_FILM = /javascript|x-shockwave-flash/;
const LINEAR_EVENTS = AD_TRACKING_EVENTS.filter((event) => event !== "impression" && event !== "error");

function positive(text: string | undefined): number | null {
  const value = Number(text);
  return Number.isFinite(value) && value > 0 ? value : null;
}

const textsOf = (element: XmlElement | undefined, name: string): string[] =>
  childrenOf(element, name)
    .map(textOf)
    .filter((text) => text !== "")
    .slice(0, MAX_URLS_PER_EVENT);

export function mediaFile(element: XmlElement): VastMediaFile {
  const { type = "", width, height, bitrate, minBitrate, maxBitrate, apiFramework = "" } = element.attrs;
  const mimeType = type.trim().toLowerCase();
  return {
    url: textOf(element),
    mimeType,
    width: positive(width),
    height: positive(height),
    bitrateKbps: positive(bitrate) ?? positive(minBitrate) ?? positive(maxBitrate),
    vpaid: apiFramework.trim().toUpperCase() === "VPAID" || NO_FILM.test(mimeType),
  };
}

export function linearTracking(linear: XmlElement): AdTracking {
  const events = childrenOf(childOf(linear, "TrackingEvents"), "Tracking");
  const urlsOf = (name: string) =>
    events
      .filter((tracking) => tracking.attrs.event === name)
      .map(textOf)
      .filter((url) => url !== "")
      .slice(0, MAX_URLS_PER_EVENT);
  return mergeTracking(Object.fromEntries(LINEAR_EVENTS.map((event) => [event, urlsOf(event)])));
}

function skipOffset(text: string, durationSec: number | null): number | null {
  const percent = percentValue(text);
  if (percent === null) return clockValue(text);
  return durationSec === null ? null : (durationSec * percent) / 100;
}

export function inlineLinear(linear: XmlElement): VastLinear {
  const durationSec = clockValue(textOf(childOf(linear, "Duration")));
  const { skipoffset } = linear.attrs;
  return {
    durationSec,
    skipOffsetSec: skipoffset === undefined ? null : skipOffset(skipoffset, durationSec),
    mediaFiles: childrenOf(childOf(linear, "MediaFiles"), "MediaFile").map(mediaFile),
    tracking: linearTracking(linear),
  };
}

/** The linear creatives of an ad in their order. */
const linearsOf = (ad: XmlElement): XmlElement[] =>
  childrenOf(childOf(ad, "Creatives"), "Creative")
    .map((creative) => ({ creative, at: positive(creative.attrs.sequence) ?? Number.POSITIVE_INFINITY }))
    .sort((one, other) => (one.at === other.at ? 0 : one.at - other.at))
    .flatMap(({ creative }) => childOf(creative, "Linear") ?? []);

const flag = (text = "") => text.trim().toLowerCase();
const isTrue = (text?: string) => ["true", "1"].includes(flag(text));
const isFalse = (text?: string) => ["false", "0"].includes(flag(text));

function readAd(element: XmlElement): VastAd | null {
  const inline = childOf(element, "InLine");
  const ad = inline ?? childOf(element, "Wrapper");
  if (!ad) return null;
  const linears = linearsOf(ad);
  const known = { id: element.attrs.id ?? "", sequence: positive(element.attrs.sequence) };
  const own = { impression: textsOf(ad, "Impression"), error: textsOf(ad, "Error") };
  if (inline) {
    return { ...known, kind: "inline", tracking: mergeTracking(own), linears: linears.map(inlineLinear) };
  }
  return {
    ...known,
    kind: "wrapper",
    tracking: mergeTracking(own, ...linears.map(linearTracking)),
    tagUrl: textOf(childOf(ad, "VASTAdTagURI")),
    followAdditionalWrappers: !isFalse(ad.attrs.followAdditionalWrappers),
    allowMultipleAds: isTrue(ad.attrs.allowMultipleAds),
  };
}

/** Reads a document's ads. Invalid parts are left out. */
export function readVast(root: XmlElement): VastDocument {
  if (root.name !== "VAST") throw vastError(VAST_ERROR.schema);
  if (!VERSION.test(root.attrs.version ?? "")) throw vastError(VAST_ERROR.version);
  return {
    ads: childrenOf(root, "Ad")
      .slice(0, MAX_ADS)
      .flatMap((ad) => readAd(ad) ?? []),
    errorUrls: textsOf(root, "Error"),
  };
}
