import type { LocalText, PersonRole } from "vyx-common/models/content";
import type { StreamId } from "../streams";

export const text = (en: string, ar: string): LocalText => ({ en, ar });

export const GENRE_IDS = [
  "action",
  "adventure",
  "animation",
  "comedy",
  "crime",
  "documentary",
  "drama",
  "family",
  "fantasy",
  "romance",
  "sci-fi",
  "thriller",
] as const;
export type GenreId = (typeof GENRE_IDS)[number];

/** What ages a title suits: the label that viewers read, and the rank that profiles are held to. */
export type Maturity = { rating: string; mat: number; kids: boolean };

interface TitleText {
  /** Names the record for ever: ids and pictures follow from it. */
  slug: string;
  name: LocalText;
  tag?: LocalText;
  syn: LocalText;
  year: number;
  maturity: Maturity;
  genres: readonly GenreId[];
  /** Spoken languages, the original first. */
  audio: readonly ("ar" | "en")[];
}

export interface Film extends TitleText {
  kind: "film";
  min: number;
  stream: StreamId;
}

export interface Episode {
  name: LocalText;
  syn: LocalText;
  sec: number;
  stream: StreamId;
}

export interface Series extends TitleText {
  kind: "series";
  seasons: readonly (readonly Episode[])[];
}

export type CatalogueTitle = Film | Series;

export interface Channel {
  slug: string;
  name: LocalText;
  kids: boolean;
  stream: StreamId;
}

export interface Person {
  slug: string;
  name: LocalText;
  roles: readonly PersonRole[];
}

export interface Short {
  slug: string;
  name: LocalText;
  sec: number;
  stream: StreamId;
  /** Slug of the title that it belongs to. */
  title?: string;
}
