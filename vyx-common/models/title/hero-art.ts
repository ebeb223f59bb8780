import type { TitlePage } from "../content";

/** How a title's name is written: as its makers do, or in plain text. */
export type HeroTreatment = { kind: "logo"; url: string; alt: string } | { kind: "text" };

export function heroTreatment({ name, artwork }: Pick<TitlePage, "name" | "artwork">): HeroTreatment {
  const url = artwork.logo?.url;
  return url ? { kind: "logo", url, alt: name } : { kind: "text" };
}

const ORIGIN = /^[a-z]+:\/\/[^/]*/i;
const MEDIA = /\/media\/(.+)\/[^/]+$/;
const CONTENT_ASSET = /\/v1\/content\/a\/[0-9a-f]+-(.+)-\d+x\d+-\d+\.[a-z]+$/i;

/** Names a picture, however large and from wherever it is served. */
export function artworkKey(url: string | undefined): string | undefined {
  const path = url?.replace(ORIGIN, "").split(/[?#]/, 1)[0] ?? "";
  const media = MEDIA.exec(path)?.[1];
  if (media) return media;
  const asset = CONTENT_ASSET.exec(path)?.[1];
  return asset && `assets/${asset}`;
}

export function backdropTestId(url: string | undefined): string {
  const key = artworkKey(url);
  return key ? `title-hero-art:${key}` : "title-hero-art";
}
