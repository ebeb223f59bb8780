import {
  flag,
  isRecord,
  list,
  map,
  matching,
  numberBetween,
  oneOf,
  plain,
  type Rule,
  record,
  report,
  text,
  type ValueOf,
  wholeNumber,
} from "../values";

/** The only version of the release document that this client reads. */
export const CONTENT_SCHEMA_VERSION = 1;

const ID = /^[A-Za-z0-9][A-Za-z0-9._:-]{0,127}$/;
/** Holds the ranges itself: not every engine's `Date.parse` refuses a thirteenth month. */
const DATE_TIME =
  /^\d{4}-(?:0[1-9]|1[0-2])-(?:0[1-9]|[12]\d|3[01])T(?:(?:[01]\d|2[0-3]):[0-5]\d:[0-5]\d|24:00:00)(?:\.\d+)?(?:Z|[+-](?:[01]\d|2[0-3]):[0-5]\d)$/;
const ART_URL = /^(?:https:\/\/[A-Za-z0-9.-]+|http:\/\/(?:localhost|127\.0\.0\.1))(?::\d{1,5})?\/\S*$/;

const nonEmptyText = plain<string>(
  (value) => typeof value === "string" && value !== "",
  "expected a non-empty string",
);
const id = matching(ID, "expected an id");
const dateTime = plain<string>(
  (value) => typeof value === "string" && DATE_TIME.test(value) && !Number.isNaN(Date.parse(value)),
  "expected a date-time",
);
const mediaUrl = matching(/^https?:\/\/\S+$/, "expected an http or https URL");
const artUrl = matching(ART_URL, "expected an absolute https or loopback http URL");
const digest = matching(/^[0-9a-f]{64}$/, "expected a sha256 in hex");
const yes = plain<true>((value) => value === true, "expected true");
const fromZero = wholeNumber(0);
const fromOne = wholeNumber(1);

/** Keyed by id, in the document's order. */
const byId = <Value>(entry: Rule<Value>) => map(entry, {}, (key) => ID.test(key));
export type ById<T> = Readonly<Record<string, T>>;

const localText = record({ en: nonEmptyText, ar: nonEmptyText });
export interface LocalText extends ValueOf<typeof localText> {}

/** Slot name to art id. */
const artSlots = map(id);
export type ArtSlots = ValueOf<typeof artSlots>;

const chapter = record({
  /** Start second. */
  at: fromZero,
  name: localText,
});
export interface Chapter extends ValueOf<typeof chapter> {}

const titleStream = record(
  { hls: mediaUrl },
  {
    chapters: list(chapter),
    /** Seconds, like every mark of a stream. */
    introStart: fromZero,
    introEnd: fromZero,
    credits: fromZero,
  },
);
export interface TitleStream extends ValueOf<typeof titleStream> {}

/** From 0 to 5. */
const maturity = wholeNumber(0, 5);

const title = record(
  {
    kind: oneOf(["film", "series", "special"]),
    name: localText,
    rating: text,
    mat: maturity,
    kids: flag,
    genres: list(id),
    art: artSlots,
    /** Playing it needs the service. */
    restricted: flag,
  },
  {
    tag: localText,
    syn: localText,
    year: wholeNumber(),
    min: fromOne,
    people: list(id),
    langs: list(text),
    subs: list(text),
    audio: list(text),
    until: dateTime,
    stream: titleStream,
    /** False forbids ads that the device decides on. */
    ads: flag,
  },
);
export interface ReleaseTitle extends ValueOf<typeof title> {}

const season = record({ id, num: fromOne, name: localText, eps: list(id) });
export interface ReleaseSeason extends ValueOf<typeof season> {}

const series = record({ seasons: list(season) });
export interface ReleaseSeries extends ValueOf<typeof series> {}

const episode = record(
  {
    /** Title id of its series. */
    series: id,
    season: fromOne,
    num: fromOne,
    name: localText,
    sec: fromOne,
  },
  { syn: localText, art: artSlots, stream: titleStream, until: dateTime, ads: flag },
);
export interface ReleaseEpisode extends ValueOf<typeof episode> {}

const channelWindow = record({ from: dateTime }, { until: dateTime });
export interface ChannelWindow extends ValueOf<typeof channelWindow> {}

const channel = record(
  { num: fromZero, name: localText, kids: flag, art: artSlots, restricted: flag },
  {
    stream: record({ hls: mediaUrl }),
    /** When given, the channel shows only inside one of these. */
    availability: list(channelWindow, { min: 1 }),
  },
);
export interface ReleaseChannel extends ValueOf<typeof channel> {}

const personRole = oneOf(["cast", "director", "creator"]);
export type PersonRole = ValueOf<typeof personRole>;

const person = record({ name: localText, roles: list(personRole) });
export interface ReleasePerson extends ValueOf<typeof person> {}

const genre = record({ name: localText }, { art: artSlots });
export interface ReleaseGenre extends ValueOf<typeof genre> {}

const short = record({ name: localText, sec: fromOne, hls: mediaUrl, art: artSlots }, { title: id });
export interface ReleaseShort extends ValueOf<typeof short> {}

/** The focal point as a fraction of the picture's width and height, from its left and top edges. */
const fraction = numberBetween(0, 1);
const framing = record({ x: fraction, y: fraction }, { zoom: numberBetween(1, 3) });
export interface Framing extends ValueOf<typeof framing> {}

const slidePlatform = oneOf(["ios", "android", "tvos", "android_tv", "web"]);
export type SlidePlatform = ValueOf<typeof slidePlatform>;

const slide = record(
  { titleId: id, image: id },
  {
    imageWide: id,
    logo: id,
    badge: nonEmptyText,
    fade: fraction,
    framing,
    framingWide: framing,
    from: dateTime,
    until: dateTime,
    platforms: list(slidePlatform),
  },
);
export interface ReleaseSlide extends ValueOf<typeof slide> {}

const TOP10_MAX_ITEMS = 10;
const ranks = list(wholeNumber(1, 10), { max: TOP10_MAX_ITEMS });
const slides = list(slide, { max: 5 });
const size = oneOf(["landscape-240", "portrait-128", "top10", "square"]);

const releaseSection = record(
  {
    id,
    type: oneOf(["hero", "chips", "rail", "top10", "live-now", "shorts", "channels"]),
    title: localText,
    of: oneOf(["title", "episode", "genre", "channel", "short"]),
    items: list(id),
  },
  {
    size,
    ranks,
    /** Replaces `items` for Arabic readers, and `ranksAr` then replaces `ranks`. */
    itemsAr: list(id),
    ranksAr: ranks,
    slides,
    slidesAr: slides,
  },
);
export interface ReleaseSection extends ValueOf<typeof releaseSection> {
  personal?: undefined;
}

export type SectionItemKind = ReleaseSection["of"];

/** Keeps the place of a row that belongs to the viewer; the release never fills it. */
const personalSection = record(
  {
    id,
    type: oneOf(["rail", "continue", "because"]),
    title: localText,
    personal: yes,
    row: oneOf(["continue", "my-list", "history", "because"]),
  },
  { size },
);
export interface PersonalSection extends ValueOf<typeof personalSection> {}
export type PersonalRowName = PersonalSection["row"];

export type ScreenSectionRecord = ReleaseSection | PersonalSection;

const section: Rule<ScreenSectionRecord> = {
  read(value, visit) {
    if (isRecord(value) && value.personal !== undefined) return personalSection.read(value, visit);
    const read = releaseSection.read(value, visit);
    if (!isRecord(value) || value.type !== "top10") return read;
    if (!Array.isArray(value.ranks) || value.ranks.length === 0) {
      report(visit, "a top10 section needs its ranks", "ranks");
    }
    if (Array.isArray(value.items) && value.items.length > TOP10_MAX_ITEMS) {
      report(visit, `expected at most ${TOP10_MAX_ITEMS} entries`, "items");
    }
    return read;
  },
};

const guideSlot = record(
  {
    id,
    start: dateTime,
    end: dateTime,
    name: localText,
    live: flag,
    startOver: flag,
    /** Hours after `end` during which it may still be watched. */
    catchUp: fromZero,
  },
  { title: id, episode: id, mat: maturity },
);
export interface GuideSlot extends ValueOf<typeof guideSlot> {}

const guide = record({ tz: text, from: dateTime, to: dateTime, channels: byId(list(guideSlot)) });
export interface ReleaseGuide extends ValueOf<typeof guide> {}

const artVariant = record(
  { url: artUrl, sha256: digest, w: fromOne, h: fromOne, bytes: fromOne },
  { alt: record({}, { en: nonEmptyText, ar: nonEmptyText }) },
);
export interface ArtVariant extends ValueOf<typeof artVariant> {}

const searchTerms = record({ en: list(nonEmptyText), ar: list(nonEmptyText) });
export interface SearchTerms extends ValueOf<typeof searchTerms> {}

const search = record({ titles: byId(searchTerms), people: byId(searchTerms), genres: byId(searchTerms) });
export interface ReleaseSearch extends ValueOf<typeof search> {}

/**
 * The whole browsable catalogue as the content host published it at one moment, field by field in the order in which
 * errors are reported.
 */
export const releaseRule = record({
  schema: wholeNumber(),
  v: fromZero,
  env: oneOf(["local", "poc", "dev", "test", "pre", "prod"]),
  builtAt: dateTime,
  titles: byId(title),
  /** Keyed by the title id of the series. */
  series: byId(series),
  episodes: byId(episode),
  channels: byId(channel),
  people: byId(person),
  genres: byId(genre),
  shorts: byId(short),
  /** Keyed by `releaseScreenKey`. */
  screens: map(list(section)),
  guide,
  /** Art id to variant name to image. */
  art: byId(map(artVariant, { min: 1 })),
  search,
});
export interface ContentRelease extends ValueOf<typeof releaseRule> {}
