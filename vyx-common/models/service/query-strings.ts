import type { ScreenQuery } from "../content/content-reads";

export interface SearchParams {
  q?: string;
  type?: string;
  genre?: string;
  year?: string | number;
  lang?: string;
  cursor?: string;
}

/** How the client plays; its members are left out of a request while they are empty. */
export interface PlaybackParams {
  slotId?: string;
  platform?: string;
  ads?: string;
  adConsent?: string;
}

export interface ConsentQuery {
  textVersion: number;
  platform: string;
}

type Pairs = readonly (readonly [name: string, value: string | number | undefined])[];

/** One component of an address. A half of a split character, which a keyboard can leave behind, is replaced. */
export const component = (text: string): string =>
  encodeURIComponent(text.replace(/[\uD800-\uDFFF]/gu, "\uFFFD"));

const percent = (mark: string) => `%${mark.charCodeAt(0).toString(16).toUpperCase()}`;

const formValue = (text: string) =>
  component(text)
    .replace(/[!'()~]/g, percent)
    .replace(/%20/g, "+");

const joined = (parts: readonly string[]) => (parts.length > 0 ? `?${parts.join("&")}` : "");

/** A form-encoded query of the values that are present. */
export const formQuery = (pairs: Pairs): string =>
  joined(
    pairs.flatMap(([name, value]) => (value === undefined ? [] : [`${name}=${formValue(String(value))}`])),
  );

export function screenQueryString({ audience, maxMaturityRank, platform, v }: ScreenQuery): string {
  const parts: string[] = [];
  if (audience) parts.push(`audience=${component(audience)}`);
  if (maxMaturityRank !== undefined) parts.push(`maxMaturityRank=${maxMaturityRank}`);
  if (platform) parts.push(`platform=${platform}`);
  if (v !== undefined) parts.push(`v=${v}`);
  return joined(parts);
}

export function searchQueryString(params: SearchParams): string {
  const { q, type, genre, year, lang, cursor } = params;
  const pairs: Pairs = Object.entries({ q, type, genre, year, lang, cursor });
  return formQuery(pairs.filter(([, value]) => String(value ?? "").trim() !== ""));
}

export function playbackQueryString({ slotId, platform, ads, adConsent }: PlaybackParams): string {
  const pairs: Pairs = Object.entries({ slotId, platform, ads, adConsent });
  return formQuery(pairs.filter(([, value]) => value));
}

export const consentQueryString = ({ textVersion, platform }: ConsentQuery): string =>
  `?textVersion=${textVersion}&platform=${component(platform)}`;
