/** The only version of the release document that this client reads. */
export const CONTENT_SCHEMA_VERSION = 1;

export const RELEASE_ENVIRONMENTS = ["local", "poc", "dev", "test", "pre", "prod"] as const;
export const TITLE_KINDS = ["film", "series", "special"] as const;
export const PERSON_ROLES = ["cast", "director", "creator"] as const;
export const SECTION_TYPES = ["hero", "chips", "rail", "top10", "live-now", "shorts", "channels"] as const;
export const SECTION_ITEM_KINDS = ["title", "episode", "genre", "channel", "short"] as const;
export const SECTION_SIZES = ["landscape-240", "portrait-128", "top10", "square"] as const;
export const PERSONAL_SECTION_TYPES = ["rail", "continue", "because"] as const;
export const PERSONAL_ROWS = ["continue", "my-list", "history", "because"] as const;
export const SLIDE_PLATFORMS = ["ios", "android", "tvos", "android_tv", "web"] as const;

export type ReleaseEnvironment = (typeof RELEASE_ENVIRONMENTS)[number];
export type TitleKind = (typeof TITLE_KINDS)[number];
export type PersonRole = (typeof PERSON_ROLES)[number];
export type SectionType = (typeof SECTION_TYPES)[number];
export type SectionItemKind = (typeof SECTION_ITEM_KINDS)[number];
export type SectionSize = (typeof SECTION_SIZES)[number];
export type PersonalSectionType = (typeof PERSONAL_SECTION_TYPES)[number];
export type PersonalRowName = (typeof PERSONAL_ROWS)[number];
export type SlidePlatform = (typeof SLIDE_PLATFORMS)[number];

/** Keyed by id, in the document's order. */
export type ById<T> = Readonly<Record<string, T>>;

export interface LocalText {
  en: string;
  ar: string;
}

/** Slot name to art id. */
export type ArtSlots = Readonly<Record<string, string>>;

export interface Chapter {
  /** Start second. */
  at: number;
  name: LocalText;
}

export interface TitleStream {
  hls: string;
  chapters?: readonly Chapter[];
  /** Seconds, like every mark of a stream. */
  introStart?: number;
  introEnd?: number;
  credits?: number;
}

export interface ReleaseTitle {
  kind: TitleKind;
  name: LocalText;
  rating: string;
  /** Maturity rank, 0 to 5. */
  mat: number;
  kids: boolean;
  genres: readonly string[];
  art: ArtSlots;
  /** Playing it needs the service. */
  restricted: boolean;
  tag?: LocalText;
  syn?: LocalText;
  year?: number;
  min?: number;
  people?: readonly string[];
  langs?: readonly string[];
  subs?: readonly string[];
  audio?: readonly string[];
  until?: string;
  stream?: TitleStream;
  /** False forbids ads that the device decides on. */
  ads?: boolean;
}

export interface ReleaseSeason {
  id: string;
  num: number;
  name: LocalText;
  eps: readonly string[];
}

export interface ReleaseSeries {
  seasons: readonly ReleaseSeason[];
}

export interface ReleaseEpisode {
  /** Title id of its series. */
  series: string;
  season: number;
  num: number;
  name: LocalText;
  sec: number;
  syn?: LocalText;
  art?: ArtSlots;
  stream?: TitleStream;
  until?: string;
  ads?: boolean;
}

export interface ChannelWindow {
  from: string;
  until?: string;
}

export interface ReleaseChannel {
  num: number;
  name: LocalText;
  kids: boolean;
  art: ArtSlots;
  restricted: boolean;
  stream?: { hls: string };
  /** When given, the channel shows only inside one of these. */
  availability?: readonly ChannelWindow[];
}

export interface ReleasePerson {
  name: LocalText;
  roles: readonly PersonRole[];
}

export interface ReleaseGenre {
  name: LocalText;
  art?: ArtSlots;
}

export interface ReleaseShort {
  name: LocalText;
  sec: number;
  hls: string;
  art: ArtSlots;
  title?: string;
}

export interface Framing {
  /** The focal point as a fraction of the picture's width and height, from its left and top edges. */
  x: number;
  y: number;
  zoom?: number;
}

export interface ReleaseSlide {
  titleId: string;
  image: string;
  imageWide?: string;
  logo?: string;
  badge?: string;
  fade?: number;
  framing?: Framing;
  framingWide?: Framing;
  from?: string;
  until?: string;
  platforms?: readonly SlidePlatform[];
}

export interface ReleaseSection {
  id: string;
  type: SectionType;
  title: LocalText;
  of: SectionItemKind;
  items: readonly string[];
  size?: SectionSize;
  ranks?: readonly number[];
  /** Replaces `items` for Arabic readers, and `ranksAr` then replaces `ranks`. */
  itemsAr?: readonly string[];
  ranksAr?: readonly number[];
  slides?: readonly ReleaseSlide[];
  slidesAr?: readonly ReleaseSlide[];
  personal?: undefined;
}

/** Keeps the place of a row that belongs to the viewer; the release never fills it. */
export interface PersonalSection {
  id: string;
  type: PersonalSectionType;
  title: LocalText;
  personal: true;
  row: PersonalRowName;
  size?: SectionSize;
}

export type ScreenSectionRecord = ReleaseSection | PersonalSection;

export interface GuideSlot {
  id: string;
  start: string;
  end: string;
  name: LocalText;
  live: boolean;
  startOver: boolean;
  /** Hours after `end` during which it may still be watched. */
  catchUp: number;
  title?: string;
  episode?: string;
  mat?: number;
}

export interface ReleaseGuide {
  tz: string;
  from: string;
  to: string;
  channels: ById<readonly GuideSlot[]>;
}

export interface ArtVariant {
  url: string;
  sha256: string;
  w: number;
  h: number;
  bytes: number;
  alt?: Partial<LocalText>;
}

export interface SearchTerms {
  en: readonly string[];
  ar: readonly string[];
}

export interface ReleaseSearch {
  titles: ById<SearchTerms>;
  people: ById<SearchTerms>;
  genres: ById<SearchTerms>;
}

/** The whole browsable catalogue as the content host published it at one moment. */
export interface ContentRelease {
  schema: typeof CONTENT_SCHEMA_VERSION;
  v: number;
  env: ReleaseEnvironment;
  builtAt: string;
  titles: ById<ReleaseTitle>;
  /** Keyed by the title id of the series. */
  series: ById<ReleaseSeries>;
  episodes: ById<ReleaseEpisode>;
  channels: ById<ReleaseChannel>;
  people: ById<ReleasePerson>;
  genres: ById<ReleaseGenre>;
  shorts: ById<ReleaseShort>;
  /** Keyed by `releaseScreenKey`. */
  screens: Readonly<Record<string, readonly ScreenSectionRecord[]>>;
  guide: ReleaseGuide;
  /** Art id to variant name to image. */
  art: ById<Readonly<Record<string, ArtVariant>>>;
  search: ReleaseSearch;
}
