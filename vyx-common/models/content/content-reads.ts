import type { ScreenPlatform } from "../../i18n";
import type { Framing, SectionType, TitleKind } from "./release";

export type Audience = "adult" | "signed-out" | "kids-0-4" | "kids-5-8" | "kids-9-12";
export type DeviceClass = "tv" | "other";
export type ContentLanguage = "en" | "ar";

export type ArtworkSlot =
  | "hero16x9"
  | "poster2x3"
  | "square"
  | "vertical9x16"
  | "still16x9"
  | "logo"
  | "heroTV"
  | "heroTVAr"
  | "heroMobile"
  | "heroMobileAr"
  | "titleLogo"
  | "logoAr";

export interface ArtworkImage {
  url: string;
  alt?: string;
}

export type Artwork = Readonly<Partial<Record<ArtworkSlot, ArtworkImage>>>;

export type CardShape = "landscape-240" | "portrait-128" | "top10" | "square" | "vertical-132";

export interface EpisodeRef {
  id: string;
  seasonNumber: number;
  number: number;
  name: string;
  durationSec?: number;
  creditsStart?: number;
}

export interface TitleItem {
  kind: "title";
  id: string;
  titleKind: TitleKind;
  name: string;
  tagline?: string;
  synopsis?: string;
  year?: number;
  rating: string;
  maturityRank: number;
  kidsSafe: boolean;
  runtimeMin?: number;
  genres: readonly string[];
  artwork: Artwork;
  /** Position in a top-10 section. */
  rank?: number;
  /** The episode that the card stands for. */
  episode?: EpisodeRef;
}

export interface OnNow {
  id: string;
  name: string;
  start: string;
  end: string;
  live: boolean;
  titleId?: string;
}

export interface ChannelItem {
  kind: "channel";
  id: string;
  name: string;
  number: number;
  kidsSafe: boolean;
  live: boolean;
  artwork: Artwork;
  onNow?: OnNow;
}

export interface GenreItem {
  kind: "genre";
  id: string;
  name: string;
  /** Titles of the genre that the viewer may see. */
  count: number;
  artwork?: Artwork;
}

export interface ShortItem {
  kind: "short";
  id: string;
  name: string;
  durationSec: number;
  hlsUrl: string;
  linkedTitleId?: string;
  artwork: Artwork;
}

export type SectionItem = TitleItem | ChannelItem | GenreItem | ShortItem;

export interface ScreenSection {
  id: string;
  type: SectionType | "continue" | "because";
  title: string;
  cardSize?: CardShape;
  personal: boolean;
  /** Names the personal row that fills the section. */
  rowKey?: string;
  /** The service can't fill the section now. */
  unavailable?: boolean;
  items: readonly SectionItem[];
}

export interface AudienceScreen {
  key: string;
  audience: string;
  platform: string;
  lang: string;
  dir: "ltr" | "rtl";
  contentVersion: number;
  generatedAt: string;
  sections: readonly ScreenSection[];
}

export interface HeroSlide {
  card: TitleItem;
  image: ArtworkImage;
  imageWide?: ArtworkImage;
  logo?: ArtworkImage;
  badge?: string;
  fade: number;
  framing?: Framing;
  framingWide?: Framing;
  /** Genre id to name. */
  genreNames: Readonly<Record<string, string>>;
}

export interface WatchProgress {
  positionSec: number;
  durationSec: number;
}

export interface PersonalRowItem extends TitleItem {
  progress?: WatchProgress & { percent?: number; minutesLeft?: number };
  finishedAt?: string;
}

export interface PersonalRow {
  items: readonly PersonalRowItem[];
  /** What the service holds, which can be more than it returned. */
  total: number;
  rowKey?: string;
  /** The title that a "because" row follows from. */
  basedOn?: { name: string };
}

export interface SeasonRef {
  id: string;
  number: number;
  name: string;
}

export interface TitleResume extends WatchProgress {
  episodeId?: string;
  seasonNumber?: number;
  episodeNumber?: number;
}

export interface TitlePage extends Omit<TitleItem, "rank" | "episode"> {
  /** One for each of `genres`, in the same order. */
  genreNames: readonly string[];
  languages: readonly string[];
  subtitles: readonly string[];
  audioTracks: readonly string[];
  availableUntil?: string;
  seasons: readonly (SeasonRef & { episodeCount: number })[];
  /** This and the marks below come from the service alone. */
  resume?: TitleResume;
  inMyList?: boolean;
  favourite?: boolean;
  liked?: boolean;
  versions?: { myList: number; favourite: number; like: number };
}

export interface EpisodeEntry {
  id: string;
  number: number;
  name: string;
  synopsis?: string;
  durationSec: number;
  artwork: Artwork;
  available: boolean;
  availableFrom?: string;
  creditsStart?: number;
  state: "unwatched" | "in-progress" | "watched" | "upcoming";
  progress?: WatchProgress;
}

export interface SeasonPage {
  titleId: string;
  season: SeasonRef;
  episodes: readonly EpisodeEntry[];
}

export interface RelatedList {
  titleId: string;
  items: readonly TitleItem[];
}

export type ProgrammeState = "past" | "now" | "later";

export interface Programme {
  id: string;
  channelId: string;
  name: string;
  start: string;
  end: string;
  live: boolean;
  startOverAllowed: boolean;
  catchUpHours: number;
  catchUpUntil?: string;
  /** Over, and still to be watched, when the response was given. */
  catchUp: boolean;
  state: ProgrammeState;
  titleId?: string;
  episodeId?: string;
  maturityRank?: number;
  /** The viewer is to be reminded of it; known to the service alone. */
  reminder?: boolean;
}

export interface LiveScore {
  matchId: string;
  status: string;
  minute?: number;
  score?: { home: number; away: number };
}

export interface LiveChannel {
  id: string;
  name: string;
  number: number;
  kidsSafe: boolean;
  artwork: Artwork;
  live: boolean;
  onNow?: Programme;
  next?: Programme;
}

export interface LiveNow {
  now: string;
  matches: readonly LiveScore[];
  channels: readonly LiveChannel[];
  /** The service responded with what it had. */
  degraded?: boolean;
}

export interface GuideDay {
  /** The calendar date in the guide's zone, as in "2026-03-01". */
  date: string;
  start: string;
  end: string;
}

export interface GuideChannel {
  id: string;
  name: string;
  number: number;
  kidsSafe: boolean;
  artwork: Artwork;
  programmes: readonly Programme[];
}

export interface GuideSpan {
  timeZone: string;
  now: string;
  from: string;
  to: string;
  days: readonly GuideDay[];
  channels: readonly GuideChannel[];
  /** Dates that the held release doesn't cover wholly; absent in responses of the service. */
  needsApi?: readonly string[];
  remindersUnavailable?: boolean;
}

export interface ScreenQuery {
  platform?: ScreenPlatform;
  audience?: Audience;
  maxMaturityRank?: number;
  /** Content version. */
  v?: number;
}

export interface GuideQuery {
  from?: string;
  days?: number;
}

export interface PersonalRowOptions {
  limit?: number;
  sort?: string;
}

/** Who a response is for. */
export interface Viewer {
  audience: Audience;
  deviceClass: DeviceClass;
  platform: ScreenPlatform;
  lang: ContentLanguage;
  maxMaturityRank?: number;
  /** Title ids. */
  blocked?: readonly string[];
}

/** The content reads. The service and the held release return the same shapes. */
export interface ContentReads {
  getScreen(screenKey: string, query: ScreenQuery, signal?: AbortSignal): Promise<AudienceScreen>;
  getPersonalRow(rowKey: string, signal?: AbortSignal, options?: PersonalRowOptions): Promise<PersonalRow>;
  getTitle(titleId: string, signal?: AbortSignal): Promise<TitlePage>;
  getSeasonEpisodes(titleId: string, seasonNumber: number, signal?: AbortSignal): Promise<SeasonPage>;
  getRelatedTitles(titleId: string, signal?: AbortSignal): Promise<RelatedList>;
  getLive(signal?: AbortSignal): Promise<LiveNow>;
  getGuide(query?: GuideQuery, signal?: AbortSignal): Promise<GuideSpan>;
}
