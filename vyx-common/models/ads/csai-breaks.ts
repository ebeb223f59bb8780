import type { AdPlan } from "../playback/playback-descriptor";
import type { LoadedAd } from "./loaded-ad";
import type { BreakSource, VmapBreak } from "./vmap";

export const VAST_MIDROLL_EVERY_SEC = 900;
export const VAST_MIDROLL_END_GAP_SEC = 120;

export type CsaiSettings = NonNullable<AdPlan["csai"]>;

/** Seconds of content, or one of its ends. */
export type BreakPosition = "start" | "end" | number;
export type BreakKind = "preroll" | "midroll" | "postroll";

export interface CsaiBreak {
  id: string;
  kind: BreakKind;
  position: BreakPosition;
  sources: readonly BreakSource[];
  fallback?: readonly BreakSource[];
}

export const isKnownDuration = (durationSec: number | undefined): durationSec is number =>
  durationSec !== undefined && Number.isFinite(durationSec) && durationSec > 0;

export const tagSource = (url: string): BreakSource => ({
  allowMultipleAds: true,
  followRedirects: true,
  data: { kind: "tag", url },
});

const sourcesOf = (url: string, fallbackUrl?: string): Pick<VmapBreak, "sources" | "fallback"> => ({
  sources: [tagSource(url)],
  ...(fallbackUrl && { fallback: [tagSource(fallbackUrl)] }),
});

export const tagBreak = (url: string, fallbackUrl?: string): VmapBreak => ({
  id: "preroll",
  offset: { kind: "start" },
  ...sourcesOf(url, fallbackUrl),
});

export function vastMidrolls(
  url: string,
  durationSec: number | undefined,
  fallbackUrl?: string,
): VmapBreak[] {
  const lastSec = isKnownDuration(durationSec) ? durationSec - VAST_MIDROLL_END_GAP_SEC : 0;
  const breaks: VmapBreak[] = [];
  for (let sec = VAST_MIDROLL_EVERY_SEC; sec < lastSec; sec += VAST_MIDROLL_EVERY_SEC) {
    breaks.push({ id: `midroll-${sec}`, offset: { kind: "time", sec }, ...sourcesOf(url, fallbackUrl) });
  }
  return breaks;
}

/** The schedule of a tag that brings none. */
export const vastBreaks = (
  url: string,
  durationSec: number | undefined,
  fallbackUrl?: string,
): VmapBreak[] => [
  tagBreak(url, fallbackUrl),
  ...vastMidrolls(url, durationSec, fallbackUrl),
  { id: "postroll", offset: { kind: "end" }, ...sourcesOf(url, fallbackUrl) },
];

/** Null for a share of a length that isn't known. */
export function positionOf({ offset }: Pick<VmapBreak, "offset">, durationSec = 0): BreakPosition | null {
  if (offset.kind === "start" || offset.kind === "end") return offset.kind;
  if (offset.kind === "percent" && !isKnownDuration(durationSec)) return null;
  const sec = offset.kind === "time" ? offset.sec : (offset.percent / 100) * durationSec;
  if (sec <= 0) return "start";
  return isKnownDuration(durationSec) && sec >= durationSec ? "end" : sec;
}

export function kindOf(position: BreakPosition): BreakKind {
  if (position === "start") return "preroll";
  return position === "end" ? "postroll" : "midroll";
}

export interface BreakPlanInput {
  breaks: readonly VmapBreak[];
  settings: CsaiSettings;
  resumeSec?: number;
  durationSec?: number;
  prerollAllowed?: boolean;
}

const orderOf = (position: BreakPosition) => {
  if (position === "start") return Number.NEGATIVE_INFINITY;
  return position === "end" ? Number.POSITIVE_INFINITY : position;
};

export const inOrder = <Break extends Pick<CsaiBreak, "position">>(breaks: readonly Break[]): Break[] =>
  [...breaks].sort((one, other) => orderOf(one.position) - orderOf(other.position) || 0);

/** The breaks that this playback will have, one at each place. */
export function planCsaiBreaks(input: BreakPlanInput): CsaiBreak[] {
  const { breaks, settings, resumeSec = 0, durationSec, prerollAllowed = true } = input;
  const planned = new Map<BreakPosition, CsaiBreak>();

  function isWanted(position: BreakPosition): boolean {
    if (position === "start") return settings.prerollEnabled && prerollAllowed;
    return position === "end" || (settings.maxMidrollAds >= 1 && position >= resumeSec);
  }

  for (const { offset, ...adBreak } of breaks) {
    const position = positionOf({ offset }, durationSec);
    if (position === null || !isWanted(position) || planned.has(position)) continue;
    planned.set(position, { ...adBreak, kind: kindOf(position), position });
  }
  return inOrder([...planned.values()]);
}

export const podOf = (
  { kind }: Pick<CsaiBreak, "kind">,
  ads: readonly LoadedAd[],
  { maxMidrollAds }: CsaiSettings,
): readonly LoadedAd[] => (kind === "midroll" ? ads.slice(0, Math.max(0, Math.floor(maxMidrollAds))) : ads);

/** The last break that a seek forward would jump over. */
export function breakBeforeSeek<Break extends Pick<CsaiBreak, "id" | "position">>(
  breaks: readonly Break[],
  finishedIds: ReadonlySet<string>,
  fromSec: number,
  toSec: number,
): (Break & { position: number }) | undefined {
  let last: (Break & { position: number }) | undefined;
  for (const adBreak of breaks) {
    const { id, position } = adBreak;
    if (typeof position !== "number" || finishedIds.has(id)) continue;
    if (fromSec < position && position <= toSec && position > (last?.position ?? 0))
      last = { ...adBreak, position };
  }
  return last;
}
