import { clockValue, percentValue } from "./ad-offset";
import { VAST_ERROR, vastError } from "./vast-error";
import { isWebUrl } from "./web-url";
import { childOf, childrenOf, textOf, type XmlElement } from "./xml";

/** Where a break lies in the content. */
export type BreakOffset =
  { kind: "start" } | { kind: "end" } | { kind: "time"; sec: number } | { kind: "percent"; percent: number };

export interface BreakSource {
  allowMultipleAds: boolean;
  followRedirects: boolean;
  /** A VAST document to fetch, or one that came with the schedule. */
  data: { kind: "tag"; url: string } | { kind: "vast"; element: XmlElement };
}

export interface VmapBreak {
  id: string;
  offset: BreakOffset;
  sources: readonly BreakSource[];
  /** Requested when the sources have no ads. */
  fallback?: readonly BreakSource[];
}

function readOffset(text: string): BreakOffset | null {
  const offset = text.trim();
  if (offset === "start" || offset === "end") return { kind: offset };
  const percent = percentValue(offset);
  const sec = clockValue(offset);
  if (percent === 0 || sec === 0) return { kind: "start" };
  if (percent === 100) return { kind: "end" };
  if (percent !== null) return { kind: "percent", percent };
  return sec === null ? null : { kind: "time", sec };
}

function readData(source: XmlElement): BreakSource["data"] | null {
  const element = childOf(childOf(source, "VASTAdData") ?? childOf(source, "VASTData"), "VAST");
  if (element) return { kind: "vast", element };
  const tag = childOf(source, "AdTagURI");
  const url = textOf(tag);
  const type = (tag?.attrs.templateType ?? "vast").trim().toLowerCase();
  return isWebUrl(url) && type.startsWith("vast") && type !== "vast1" ? { kind: "tag", url } : null;
}

function readSource(adBreak: XmlElement): BreakSource | null {
  const source = childOf(adBreak, "AdSource");
  const data = source && readData(source);
  if (!data) return null;
  const { allowMultipleAds = "", followRedirects = "" } = source.attrs;
  return {
    allowMultipleAds: allowMultipleAds.trim() !== "false",
    followRedirects: followRedirects.trim() !== "false",
    data,
  };
}

const isLinear = ({ attrs: { breakType = "linear" } }: XmlElement): boolean =>
  breakType.split(",").some((type) => type.trim().toLowerCase() === "linear");

/** The breaks of a schedule that can be played. Those at the same place are one. */
export function readVmap(root: XmlElement): VmapBreak[] {
  if (root.name !== "VMAP") throw vastError(VAST_ERROR.schema);
  const breaks = new Map<string, VmapBreak & { sources: BreakSource[] }>();
  const ids = new Set<string>();

  function newId(given: string, number: number): string {
    let id = given.trim() || `break-${number}`;
    while (ids.has(id)) id += `-${number}`;
    ids.add(id);
    return id;
  }

  for (const [index, adBreak] of childrenOf(root, "AdBreak").entries()) {
    const offset = readOffset(adBreak.attrs.timeOffset ?? "");
    const source = readSource(adBreak);
    if (!offset || !source || !isLinear(adBreak)) continue;
    const place = JSON.stringify(offset);
    const known = breaks.get(place);
    if (known) known.sources.push(source);
    else breaks.set(place, { id: newId(adBreak.attrs.breakId ?? "", index + 1), offset, sources: [source] });
  }
  return [...breaks.values()];
}
