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
  wholeNumber,
} from "../values";
import * as release from "./release";

const ID = /^[A-Za-z0-9][A-Za-z0-9._:-]{0,127}$/;
const DATE_TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.\d+)?(?:Z|[+-]\d\d:\d\d)$/;
const ART_URL = /^(?:https:\/\/[A-Za-z0-9.-]+|http:\/\/(?:localhost|127\.0\.0\.1))(?::\d{1,5})?\/\S*$/;

const nonEmptyText = plain(
  (value) => typeof value === "string" && value !== "",
  "expected a non-empty string",
);
const id = matching(ID, "expected an id");
const dateTime = plain(
  (value) => typeof value === "string" && DATE_TIME.test(value) && !Number.isNaN(Date.parse(value)),
  "expected a date-time",
);
const mediaUrl = matching(/^https?:\/\/\S+$/, "expected an http or https URL");
const artUrl = matching(ART_URL, "expected an absolute https or loopback http URL");
const digest = matching(/^[0-9a-f]{64}$/, "expected a sha256 in hex");
const yes = plain((value) => value === true, "expected true");

const byId = (entry: Rule, min = 0) => map(entry, { min }, (key) => ID.test(key));
const maturity = wholeNumber(0, 5);
const fromZero = wholeNumber(0);
const fromOne = wholeNumber(1);

const localText = record({ en: nonEmptyText, ar: nonEmptyText });
const artSlots = map(id);

const titleStream = record(
  { hls: mediaUrl },
  {
    chapters: list(record({ at: fromZero, name: localText })),
    introStart: fromZero,
    introEnd: fromZero,
    credits: fromZero,
  },
);

const title = record(
  {
    kind: oneOf(release.TITLE_KINDS),
    name: localText,
    rating: text,
    mat: maturity,
    kids: flag,
    genres: list(id),
    art: artSlots,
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
    ads: flag,
  },
);

const series = record({
  seasons: list(record({ id, num: fromOne, name: localText, eps: list(id) })),
});

const episode = record(
  { series: id, season: fromOne, num: fromOne, name: localText, sec: fromOne },
  { syn: localText, art: artSlots, stream: titleStream, until: dateTime, ads: flag },
);

const channel = record(
  { num: fromZero, name: localText, kids: flag, art: artSlots, restricted: flag },
  {
    stream: record({ hls: mediaUrl }),
    availability: list(record({ from: dateTime }, { until: dateTime }), { min: 1 }),
  },
);

const person = record({ name: localText, roles: list(oneOf(release.PERSON_ROLES)) });
const genre = record({ name: localText }, { art: artSlots });
const short = record({ name: localText, sec: fromOne, hls: mediaUrl, art: artSlots }, { title: id });

const fraction = numberBetween(0, 1);
const framing = record({ x: fraction, y: fraction }, { zoom: numberBetween(1, 3) });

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
    platforms: list(oneOf(release.SLIDE_PLATFORMS)),
  },
);

const TOP10_MAX_ITEMS = 10;
const ranks = list(wholeNumber(1, 10), { max: TOP10_MAX_ITEMS });
const slides = list(slide, { max: 5 });
const size = oneOf(release.SECTION_SIZES);

const releaseSection = record(
  {
    id,
    type: oneOf(release.SECTION_TYPES),
    title: localText,
    of: oneOf(release.SECTION_ITEM_KINDS),
    items: list(id),
  },
  { size, ranks, itemsAr: list(id), ranksAr: ranks, slides, slidesAr: slides },
);

const personalSection = record(
  {
    id,
    type: oneOf(release.PERSONAL_SECTION_TYPES),
    title: localText,
    personal: yes,
    row: oneOf(release.PERSONAL_ROWS),
  },
  { size },
);

const section: Rule = {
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
  { id, start: dateTime, end: dateTime, name: localText, live: flag, startOver: flag, catchUp: fromZero },
  { title: id, episode: id, mat: maturity },
);

const artVariant = record(
  { url: artUrl, sha256: digest, w: fromOne, h: fromOne, bytes: fromOne },
  { alt: record({}, { en: nonEmptyText, ar: nonEmptyText }) },
);

const searchTerms = byId(record({ en: list(nonEmptyText), ar: list(nonEmptyText) }));

/** The release document, field by field in the order in which its errors are reported. */
export const releaseRule = record({
  schema: wholeNumber(),
  v: fromZero,
  env: oneOf(release.RELEASE_ENVIRONMENTS),
  builtAt: dateTime,
  titles: byId(title),
  series: byId(series),
  episodes: byId(episode),
  channels: byId(channel),
  people: byId(person),
  genres: byId(genre),
  shorts: byId(short),
  screens: map(list(section)),
  guide: record({ tz: text, from: dateTime, to: dateTime, channels: byId(list(guideSlot)) }),
  art: byId(map(artVariant, { min: 1 })),
  search: record({ titles: searchTerms, people: searchTerms, genres: searchTerms }),
});
