import type { VastMediaFile } from "./vast";
import { isWebUrl } from "./web-url";

export type AdMediaFormat = "mp4" | "hls";

export interface MediaPreference {
  /** The first that there is wins. */
  formats?: readonly AdMediaFormat[];
  maxBitrateKbps?: number;
  /** Whether films at this address may be loaded. */
  allows?(url: string): boolean;
}

export interface AdMedia extends Omit<VastMediaFile, "vpaid"> {
  format: AdMediaFormat;
}

const FORMATS: ReadonlyMap<string, AdMediaFormat> = new Map([
  ["video/mp4", "mp4"],
  ["application/x-mpegurl", "hls"],
  ["application/vnd.apple.mpegurl", "hls"],
]);

const bitrate = ({ bitrateKbps }: AdMedia) => bitrateKbps ?? 0;
const area = ({ width, height }: AdMedia) => (width ?? 0) * (height ?? 0);

/** From the smallest to the largest. */
const bySize = (one: AdMedia, other: AdMedia) => bitrate(one) - bitrate(other) || area(one) - area(other);

function playable({ vpaid, ...file }: VastMediaFile): AdMedia[] {
  const format = FORMATS.get(file.mimeType);
  return !vpaid && format && isWebUrl(file.url) ? [{ ...file, format }] : [];
}

/** The best film of an ad that the device may load; when all are too large, the smallest. */
export function pickMedia(
  files: readonly VastMediaFile[],
  {
    formats = ["mp4", "hls"],
    maxBitrateKbps = Number.POSITIVE_INFINITY,
    allows = () => true,
  }: MediaPreference = {},
): AdMedia | null {
  const candidates = files.flatMap(playable).filter(({ url }) => allows(url));
  for (const format of formats) {
    const ofFormat = candidates.filter((candidate) => candidate.format === format);
    const fitting = ofFormat.filter((candidate) => bitrate(candidate) <= maxBitrateKbps);
    const best = fitting.sort((one, other) => bySize(other, one))[0] ?? ofFormat.sort(bySize)[0];
    if (best) return best;
  }
  return null;
}
