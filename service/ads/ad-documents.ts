/** A film of the ad server. */
export interface AdFilm {
  id: string;
  sec: number;
}

const EVENTS = ["start", "firstQuartile", "midpoint", "thirdQuartile", "complete", "skip"];

const clock = (sec: number) => new Date(sec * 1000).toISOString().slice(11, 19);
const data = (text: string) => `<![CDATA[${text}]]>`;

/** Writes what ad servers send, with every address on the server's own `origin`. */
export function createAdDocuments(origin: string) {
  const beacon = (ad: string, event: string) =>
    data(`${origin}/ads/beacons/${ad}/${event}?cb=[CACHEBUSTING]`);
  const errors = (ad: string) =>
    `<Error>${data(`${origin}/ads/beacons/${ad}/error?code=[ERRORCODE]`)}</Error>`;
  const listeners = (ad: string) => `<Impression>${beacon(ad, "impression")}</Impression>${errors(ad)}`;

  const vast = (...ads: string[]) => `<?xml version="1.0"?><VAST version="4.0">${ads.join("")}</VAST>`;

  return {
    vast,
    /** Without a place in a pod, an ad stands alone. */
    inline(
      { id, sec }: AdFilm,
      { place, skipAfterSec }: { place?: number; skipAfterSec?: number } = {},
    ): string {
      const sequence = place === undefined ? "" : ` sequence="${place}"`;
      const skip = skipAfterSec === undefined ? "" : ` skipoffset="${clock(skipAfterSec)}"`;
      const tracking = EVENTS.map(
        (event) => `<Tracking event="${event}">${beacon(id, event)}</Tracking>`,
      ).join("");
      return `<Ad id="${id}"${sequence}><InLine><AdTitle>${id}</AdTitle>${listeners(id)}<Creatives><Creative>
        <Linear${skip}><Duration>${clock(sec)}</Duration><TrackingEvents>${tracking}</TrackingEvents><MediaFiles>
          <MediaFile delivery="progressive" type="video/mp4" width="1280" height="720" bitrate="300">
            ${data(`${origin}/media/ads/${id}.mp4`)}
          </MediaFile>
        </MediaFiles></Linear></Creative></Creatives></InLine></Ad>`;
    },
    wrapper: (id: string, path: string) =>
      `<Ad id="${id}"><Wrapper allowMultipleAds="true">${listeners(id)}<VASTAdTagURI>${data(origin + path)}</VASTAdTagURI></Wrapper></Ad>`,
    empty: () => vast(errors("empty")),
    /** A schedule whose breaks all load their ads from `path`. */
    schedule: (path: string, times: readonly string[]) =>
      `<vmap:VMAP xmlns:vmap="http://www.iab.net/videosuite/vmap" version="1.0">${times
        .map(
          (time) =>
            `<vmap:AdBreak timeOffset="${time}" breakType="linear"><vmap:AdSource><vmap:AdTagURI templateType="vast4">${data(origin + path)}</vmap:AdTagURI></vmap:AdSource></vmap:AdBreak>`,
        )
        .join("")}</vmap:VMAP>`,
  };
}

export type AdDocuments = ReturnType<typeof createAdDocuments>;
