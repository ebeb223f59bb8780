import type {
  ArtVariant,
  Chapter,
  ContentRelease,
  ReleaseEpisode,
  ReleaseShort,
  ReleaseTitle,
  TitleStream,
} from "vyx-common/models/content";
import {
  CHANNELS,
  type Episode,
  type Film,
  GENRES,
  PEOPLE,
  type Series,
  SHORTS,
  TITLES,
  text,
} from "./catalogue";
import { guideAround } from "./guide";
import { ids } from "./ids";
import { type Screens, screens } from "./screens";
import { searchTerms } from "./search-terms";
import { streamUrl } from "./streams";

/** One state of the catalogue, as the content host would publish it. */
export interface Edition {
  version: number;
  titles: readonly (Film | Series)[];
  screens: Screens;
  /** Titles have their lettering as a picture of its own. */
  logos: boolean;
}

export const BUILT_IN: Edition = { version: 2921, titles: TITLES, screens: screens(), logos: false };

export const RELEASE_ENVIRONMENT = "local";

const HOUR_MIN = 60;
const LONG_FILM_CREDITS_SEC = 300;
const QUARTER_HOUR_SEC = 1500;
const INTRO_SEC = { start: 10, end: 40 };

const entries = <T, V>(items: readonly T[], toEntry: (item: T) => [string, V]): Record<string, V> =>
  Object.fromEntries(items.map(toEntry));

const CHAPTER = {
  opening: text("Opening", "البداية"),
  cold: text("Cold open", "المشهد الأول"),
  intro: text("Intro", "المقدمة"),
  one: text("Part one", "الجزء الأول"),
  two: text("Part two", "الجزء الثاني"),
  credits: text("Credits", "شارة النهاية"),
};

function filmStream(film: Film): TitleStream {
  const creditsSec = film.min >= HOUR_MIN ? LONG_FILM_CREDITS_SEC : film.min >= 14 ? 120 : 60;
  const credits = film.min * 60 - creditsSec;
  return {
    hls: streamUrl(film.stream),
    chapters: [
      { at: 0, name: CHAPTER.opening },
      { at: credits, name: CHAPTER.credits },
    ],
    credits,
  };
}

function episodeStream(episode: Episode): TitleStream {
  const credits = episode.sec - (episode.sec === QUARTER_HOUR_SEC ? 100 : 120);
  const chapters: Chapter[] = [
    { at: 0, name: CHAPTER.cold },
    { at: INTRO_SEC.start, name: CHAPTER.intro },
    { at: INTRO_SEC.end, name: CHAPTER.one },
    { at: (INTRO_SEC.end + credits) / 2, name: CHAPTER.two },
    { at: credits, name: CHAPTER.credits },
  ];
  return {
    hls: streamUrl(episode.stream),
    introStart: INTRO_SEC.start,
    introEnd: INTRO_SEC.end,
    credits,
    chapters,
  };
}

/** Films under an hour have no artwork for square and upright cards. */
export const isShortFilm = (title: Film | Series) => title.kind === "film" && title.min < HOUR_MIN;

function titleRecord(title: Film | Series, logos: boolean): ReleaseTitle {
  const landscape = ids.art("hero16x9", title.slug);
  return {
    kind: title.kind,
    name: title.name,
    ...(title.tag && { tag: title.tag }),
    syn: title.syn,
    year: title.year,
    ...title.maturity,
    ...(title.kind === "film" && { min: title.min }),
    genres: title.genres,
    langs: title.audio[0] === "en" ? ["en"] : ["ar", "en"],
    subs: title.audio[0] === "en" ? ["en", "ar"] : ["ar", "en"],
    audio: title.audio,
    art: {
      hero16x9: landscape,
      poster2x3: ids.art("poster2x3", title.slug),
      ...(!isShortFilm(title) && { square: landscape, vertical9x16: landscape }),
      heroMobile: ids.art("heroMobile", title.slug),
      heroTV: ids.art("heroTV", title.slug),
      heroTVAr: ids.art("heroTVAr", title.slug),
      ...(logos && { titleLogo: ids.art("titleLogo", title.slug), logoAr: ids.art("logoAr", title.slug) }),
    },
    restricted: false,
    ...(title.kind === "film" && { stream: filmStream(title) }),
  };
}

const isSeries = (title: Film | Series): title is Series => title.kind === "series";

function episodeRecords(series: Series): [string, ReleaseEpisode][] {
  return series.seasons.flatMap((episodes, seasonAt) =>
    episodes.map((episode, at): [string, ReleaseEpisode] => {
      const [season, num] = [seasonAt + 1, at + 1];
      return [
        ids.episode(series.slug, season, num),
        {
          series: ids.title(series.slug),
          season,
          num,
          name: episode.name,
          syn: episode.syn,
          sec: episode.sec,
          art: { still16x9: ids.art("still16x9", `${series.slug}-${season}-${num}`) },
          stream: episodeStream(episode),
        },
      ];
    }),
  );
}

/** An edition as a release document. `day` is a date such as "2026-03-01", `art` the drawn pictures. */
export function buildRelease(edition: Edition, day: string, art: ContentRelease["art"]): ContentRelease {
  const series = edition.titles.filter(isSeries);
  const known = new Set(edition.titles.map(({ slug }) => slug));
  return {
    schema: 1,
    v: edition.version,
    env: RELEASE_ENVIRONMENT,
    builtAt: `${day}T00:00:00.000Z`,
    titles: entries(edition.titles, (title) => [ids.title(title.slug), titleRecord(title, edition.logos)]),
    series: entries(series, ({ slug, seasons }) => [
      ids.title(slug),
      {
        seasons: seasons.map((episodes, at) => ({
          id: ids.season(slug, at + 1),
          num: at + 1,
          name: text(`Season ${at + 1}`, at === 0 ? "الموسم الأول" : "الموسم الثاني"),
          eps: episodes.map((_, episodeAt) => ids.episode(slug, at + 1, episodeAt + 1)),
        })),
      },
    ]),
    episodes: Object.fromEntries(series.flatMap(episodeRecords)),
    channels: entries(CHANNELS, (channel) => [
      ids.channel(channel.slug),
      {
        num: CHANNELS.indexOf(channel) + 1,
        name: channel.name,
        kids: channel.kids,
        art: { logo: ids.art("logo", channel.slug), hero16x9: ids.art("channel", channel.slug) },
        restricted: false,
        stream: { hls: streamUrl(channel.stream) },
      },
    ]),
    people: entries(PEOPLE, ({ slug, name, roles }) => [ids.person(slug), { name, roles }]),
    genres: entries(Object.entries(GENRES), ([id, name]) => [
      id,
      { name, art: { hero16x9: ids.art("genre", id) } },
    ]),
    shorts: entries(SHORTS, (short): [string, ReleaseShort] => [
      ids.short(short.slug),
      {
        name: short.name,
        sec: short.sec,
        hls: streamUrl(short.stream),
        art: short.title ? { vertical9x16: ids.art("hero16x9", short.title) } : {},
        ...(short.title && { title: ids.title(short.title) }),
      },
    ]),
    screens: edition.screens,
    guide: guideAround(day, (slug) => (known.has(slug) ? ids.title(slug) : undefined)),
    art,
    search: searchTerms(edition.titles),
  };
}

export type ReleaseArt = Record<string, Record<string, ArtVariant>>;
