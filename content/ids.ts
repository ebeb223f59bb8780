import { createHash } from "node:crypto";

export const sha256 = (data: string | Uint8Array) => createHash("sha256").update(data).digest("hex");

const short = (name: string) => sha256(name).slice(0, 12);

/** A record keeps its id for as long as its slug stays, so marks and links outlive every build. */
export const ids = {
  title: (slug: string) => `ttl_${short(`title:${slug}`)}`,
  season: (series: string, num: number) => `ssn_${short(`season:${series}:${num}`)}`,
  episode: (series: string, season: number, num: number) =>
    `epi_${short(`episode:${series}:${season}:${num}`)}`,
  channel: (slug: string) => `chn_${short(`channel:${slug}`)}`,
  person: (slug: string) => `per_${short(`person:${slug}`)}`,
  short: (slug: string) => `sht_${short(`short:${slug}`)}`,
  section: (slug: string) => `sec_${short(`section:${slug}`)}`,
  programme: (channel: string, start: string) => `prg_${short(`programme:${channel}:${start}`)}`,
  art: (role: string, slug: string) => `med_uploads_asset-${short(`art:${role}:${slug}`)}`,
};
