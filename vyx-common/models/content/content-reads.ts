import type { ScreenPlatform } from "../../i18n";
import {
  both,
  byKind,
  flag,
  list,
  map,
  moment,
  number,
  oneOf,
  orElse,
  type Rule,
  record,
  text,
  type ValueOf,
} from "../values";
import type { Framing } from "./release";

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

const artworkImage = record({ url: text }, { alt: text });
const artwork: Rule<Artwork> = map(artworkImage);
export interface ArtworkImage extends ValueOf<typeof artworkImage> {}
export type Artwork = Readonly<Partial<Record<ArtworkSlot, ArtworkImage>>>;

export const CARD_SHAPES = ["landscape-240", "portrait-128", "top10", "square", "vertical-132"] as const;
export type CardShape = (typeof CARD_SHAPES)[number];

const episodeRef = record(
  { id: text, seasonNumber: number, number, name: text },
  { durationSec: number, creditsStart: number },
);
export interface EpisodeRef extends ValueOf<typeof episodeRef> {}

export const titleItemRule = record(
  {
    kind: oneOf(["title"]),
    id: text,
    /** One of `TITLE_KINDS`, or a newer one. */
    titleKind: text,
    name: text,
    genres: list(text),
    artwork,
  },
  {
    tagline: text,
    synopsis: text,
    year: number,
    rating: text,
    maturityRank: number,
    kidsSafe: flag,
    runtimeMin: number,
    /** Position in a top-10 section. */
    rank: number,
    /** The episode that the card stands for. */
    episode: episodeRef,
  },
);
export interface TitleItem extends ValueOf<typeof titleItemRule> {}

const onNow = record(
  { id: text, name: text, start: moment, end: moment },
  { live: orElse(flag, false), titleId: text },
);
export interface OnNow extends ValueOf<typeof onNow> {}

export const channelItemRule = record(
  { kind: oneOf(["channel"]), id: text, name: text, number, artwork },
  { kidsSafe: flag, live: orElse(flag, false), onNow },
);
export interface ChannelItem extends ValueOf<typeof channelItemRule> {}

const genreItem = record(
  { kind: oneOf(["genre"]), id: text, name: text },
  {
    /** Titles of the genre that the viewer may see. */
    count: number,
    artwork,
  },
);
export interface GenreItem extends ValueOf<typeof genreItem> {}

const shortItem = record(
  { kind: oneOf(["short"]), id: text, name: text, durationSec: number, artwork },
  { hlsUrl: text, linkedTitleId: text },
);
export interface ShortItem extends ValueOf<typeof shortItem> {}

const sectionItem = byKind({
  title: titleItemRule,
  channel: channelItemRule,
  genre: genreItem,
  short: shortItem,
});
export type SectionItem = TitleItem | ChannelItem | GenreItem | ShortItem;

const screenSection = record(
  {
    id: text,
    /** A type that no reader knows shows nothing. */
    type: text,
    title: text,
    items: list(sectionItem),
  },
  {
    cardSize: oneOf(CARD_SHAPES),
    personal: flag,
    /** Names the personal row that fills the section. */
    rowKey: text,
    /** The service can't fill the section now. */
    unavailable: flag,
  },
);
export interface ScreenSection extends ValueOf<typeof screenSection> {}

export const audienceScreenRule = record(
  { key: text, audience: text, generatedAt: moment, sections: list(screenSection) },
  { platform: text, lang: text, dir: text, contentVersion: number },
);
export interface AudienceScreen extends ValueOf<typeof audienceScreenRule> {}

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

const progress = { positionSec: number, durationSec: number };

const personalRowItem = both(
  titleItemRule,
  record({}, { progress: record(progress, { percent: number, minutesLeft: number }), finishedAt: moment }),
);
export interface PersonalRowItem extends ValueOf<typeof personalRowItem> {}

export const personalRowRule = record(
  { items: list(personalRowItem) },
  {
    /** What the service holds, which can be more than it returned. */
    total: number,
    rowKey: text,
    /** The title that a "because" row follows from. */
    basedOn: record({ name: text }),
  },
);
export interface PersonalRow extends ValueOf<typeof personalRowRule> {}

const season = { id: text, number, name: text };

export const titlePageRule = both(
  titleItemRule,
  record(
    {
      /** One for each of `genres`, in the same order. */
      genreNames: list(text),
      languages: list(text),
      subtitles: list(text),
      audioTracks: list(text),
      seasons: list(record(season, { episodeCount: number })),
    },
    {
      availableUntil: moment,
      /** This and the marks below come from the service alone. */
      resume: record(progress, { episodeId: text, seasonNumber: number, episodeNumber: number }),
      inMyList: flag,
      favourite: flag,
      liked: flag,
      versions: record({ myList: number, favourite: number, like: number }),
    },
  ),
);
export interface TitlePage extends ValueOf<typeof titlePageRule> {}

const episodeEntry = record(
  { id: text, number, name: text, durationSec: number, artwork },
  {
    synopsis: text,
    available: flag,
    availableFrom: moment,
    creditsStart: number,
    state: orElse(oneOf(["unwatched", "in-progress", "watched", "upcoming"]), "unwatched"),
    progress: record(progress),
  },
);
export interface EpisodeEntry extends ValueOf<typeof episodeEntry> {}

export const seasonPageRule = record(
  { season: record(season), episodes: list(episodeEntry) },
  { titleId: text },
);
export interface SeasonPage extends ValueOf<typeof seasonPageRule> {}

export const relatedListRule = record({ items: list(titleItemRule) }, { titleId: text });
export interface RelatedList extends ValueOf<typeof relatedListRule> {}

const PROGRAMME_STATES = ["past", "now", "later"] as const;
export type ProgrammeState = (typeof PROGRAMME_STATES)[number];

const programme = record(
  { id: text, name: text, start: moment, end: moment },
  {
    channelId: text,
    live: orElse(flag, false),
    startOverAllowed: orElse(flag, false),
    catchUpHours: number,
    catchUpUntil: moment,
    /** Over, and still to be watched, when the response was given. */
    catchUp: flag,
    state: oneOf(PROGRAMME_STATES),
    titleId: text,
    episodeId: text,
    maturityRank: number,
    /** The viewer is to be reminded of it; known to the service alone. */
    reminder: flag,
  },
);
export interface Programme extends ValueOf<typeof programme> {}

const channel = { id: text, name: text, number, artwork };
const liveScore = record(
  { matchId: text, status: text },
  { minute: number, score: record({ home: number, away: number }) },
);
export interface LiveScore extends ValueOf<typeof liveScore> {}

const liveChannel = record(channel, {
  kidsSafe: flag,
  live: orElse(flag, false),
  onNow: programme,
  next: programme,
});
export interface LiveChannel extends ValueOf<typeof liveChannel> {}

export const liveNowRule = record(
  { channels: list(liveChannel), matches: list(liveScore) },
  {
    now: moment,
    /** The service responded with what it had. */
    degraded: flag,
  },
);
export interface LiveNow extends ValueOf<typeof liveNowRule> {}

const guideDay = record({
  /** The calendar date in the guide's zone, as in "2026-03-01". */
  date: text,
  start: moment,
  end: moment,
});
export interface GuideDay extends ValueOf<typeof guideDay> {}

const guideChannel = record({ ...channel, programmes: list(programme) }, { kidsSafe: flag });
export interface GuideChannel extends ValueOf<typeof guideChannel> {}

export const guideSpanRule = record(
  { now: moment, days: list(guideDay), channels: list(guideChannel) },
  {
    timeZone: text,
    from: moment,
    to: moment,
    /** Dates that the held release doesn't cover wholly; absent in responses of the service. */
    needsApi: list(text),
    remindersUnavailable: flag,
  },
);
export interface GuideSpan extends ValueOf<typeof guideSpanRule> {}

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
