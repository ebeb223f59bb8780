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
/** Missing or invalid artwork counts as none. */
export const artworkRule = orElse(artwork, {});
export interface ArtworkImage extends ValueOf<typeof artworkImage> {}
export type Artwork = Readonly<Partial<Record<ArtworkSlot, ArtworkImage>>>;

const cardShape = oneOf(["landscape-240", "portrait-128", "top10", "square", "vertical-132"]);
export type CardShape = ValueOf<typeof cardShape>;

const episodeRef = record(
  { id: text, seasonNumber: number, number, name: text },
  { durationSec: number, creditsStart: number },
);
export interface EpisodeRef extends ValueOf<typeof episodeRef> {}

export const titleItemRule = record(
  {
    kind: oneOf(["title"]),
    id: text,
    /** "film", "series", "special" or a newer one. */
    titleKind: text,
    name: text,
  },
  {
    genres: orElse(list(text), []),
    artwork: artworkRule,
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
  { kind: oneOf(["channel"]), id: text, name: text, number },
  { artwork: artworkRule, kidsSafe: flag, live: orElse(flag, false), onNow },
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
  { kind: oneOf(["short"]), id: text, name: text, durationSec: number },
  { artwork: artworkRule, hlsUrl: text, linkedTitleId: text },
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
  },
  {
    title: orElse(text, ""),
    /** A personal section has none. */
    items: orElse(list(sectionItem), []),
    cardSize: cardShape,
    personal: flag,
    /** Names the personal row that fills the section. */
    rowKey: text,
    /** The service can't fill the section now. */
    unavailable: flag,
  },
);
export interface ScreenSection extends ValueOf<typeof screenSection> {}

export const audienceScreenRule = record(
  { key: text, audience: text, sections: list(screenSection) },
  { generatedAt: orElse(moment, ""), platform: text, lang: text, dir: text, contentVersion: number },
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

export const watchProgress = { positionSec: number, durationSec: number };

const personalRowItem = both(
  titleItemRule,
  record(
    {},
    { progress: record(watchProgress, { percent: number, minutesLeft: number }), finishedAt: moment },
  ),
);
export interface PersonalRowItem extends ValueOf<typeof personalRowItem> {}

export const personalRowRule = record(
  { items: list(personalRowItem) },
  {
    /** Number of items at the service, which can be more than it returned. */
    total: number,
    rowKey: text,
    /** The title that a "because" row follows from. */
    basedOn: record({ name: text }),
  },
);
export interface PersonalRow extends ValueOf<typeof personalRowRule> {}
