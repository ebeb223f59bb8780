import type { AdFetch } from "./ad-fetch";

/** A document, a status, or no response at all. */
type AdAnswer = string | number | "silent";

export const vast = (...ads: string[]) => `<VAST version="3.0">${ads.join("")}</VAST>`;

interface AdMarkup {
  sequence?: number;
  mimeType?: string;
  skipOffset?: string;
  duration?: string;
}

const EVENTS = ["start", "firstQuartile", "midpoint", "thirdQuartile", "complete", "skip"];

const heads = (id: string) =>
  `<Impression>http://beacon/${id}/impression</Impression><Error>http://beacon/${id}/error/[ERRORCODE]</Error>`;

export function inline(id: string, markup: AdMarkup = {}): string {
  const { sequence, mimeType = "video/mp4", skipOffset, duration = "00:00:30" } = markup;
  const events = EVENTS.map((event) => `<Tracking event="${event}">http://beacon/${id}/${event}</Tracking>`);
  return `<Ad id="${id}" ${sequence ? `sequence="${sequence}"` : ""}><InLine>${heads(id)}<Creatives><Creative>
    <Linear ${skipOffset ? `skipoffset="${skipOffset}"` : ""}><Duration>${duration}</Duration>
      <TrackingEvents>${events.join("")}</TrackingEvents>
      <MediaFiles><MediaFile type="${mimeType}">http://films/${id}.mp4</MediaFile></MediaFiles>
    </Linear></Creative></Creatives></InLine></Ad>`;
}

export const wrapper = (id: string, url: string, attrs = "") =>
  `<Ad id="${id}"><Wrapper ${attrs}>${heads(id)}<VASTAdTagURI>${url}</VASTAdTagURI></Wrapper></Ad>`;

/** An ad server that answers by path, and its log of beacons as "ad/event". */
export function createAdServer(answers: Record<string, AdAnswer | (() => AdAnswer)>) {
  const requests: string[] = [];
  const beacons: string[] = [];
  const fetch: AdFetch = async (url, { signal }) => {
    const path = url.replace(/^http:\/\/[^/]+\//, "").replace(/\?.*$/, "");
    if (url.startsWith("http://beacon/")) {
      beacons.push(path);
      throw new Error("unreadable");
    }
    requests.push(path);
    const given = answers[path] ?? 404;
    const answer = typeof given === "function" ? given() : given;
    if (answer === "silent") {
      await new Promise((_, reject) => signal.addEventListener("abort", () => reject(new Error("aborted"))));
    }
    return { ok: typeof answer === "string", text: async () => String(answer) };
  };
  return { fetch, requests, beacons, takenBeacons: () => beacons.splice(0) };
}

/** Lets everything happen that waits for no timer. */
export const settled = () => new Promise<void>((resolve) => setTimeout(resolve));
