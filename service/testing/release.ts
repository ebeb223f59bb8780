import type {
  ContentRelease,
  GuideSlot,
  LocalText,
  ReleaseEpisode,
  ReleaseTitle,
} from "vyx-common/models/content";

/** A Tuesday evening, 22:00 in the guide's zone. */
export const FIXTURE_NOW = "2026-03-10T18:00:00.000Z";

const MEDIA = "http://localhost:5190";

const both = (text: string): LocalText => ({ en: text, ar: `${text} (عربي)` });

const film = (name: string, more: Partial<ReleaseTitle> = {}): ReleaseTitle => ({
  kind: "film",
  name: both(name),
  rating: "PG",
  mat: 1,
  kids: true,
  genres: ["adventure"],
  art: { hero16x9: "art_still" },
  restricted: false,
  year: 2020,
  min: 90,
  langs: ["ar"],
  subs: ["ar", "en"],
  audio: ["ar", "en"],
  stream: { hls: `${MEDIA}/media/film/main.m3u8`, credits: 5100 },
  ...more,
});

const episode = (season: number, num: number): ReleaseEpisode => ({
  series: "ttl_harbour",
  season,
  num,
  name: both(`Harbour ${season}.${num}`),
  sec: 2400,
  stream: { hls: `${MEDIA}/media/episode/main.m3u8`, introStart: 10, introEnd: 40, credits: 2300 },
});

const slot = (id: string, start: string, end: string, more: Partial<GuideSlot> = {}): GuideSlot => ({
  id,
  start: `2026-03-10T${start}:00Z`,
  end: `2026-03-10T${end}:00Z`,
  name: both(id),
  live: false,
  startOver: true,
  catchUp: 24,
  ...more,
});

/** A catalogue just large enough to tell every rule of the service apart. */
export const fixtureRelease: ContentRelease = {
  schema: 1,
  v: 2921,
  env: "test",
  builtAt: "2026-03-10T00:00:00Z",
  titles: {
    ttl_kite: film("The Red Kite"),
    ttl_night: film("Night Ferry", { kids: false, mat: 4, rating: "18", genres: ["drama"], year: 2024 }),
    ttl_harbour: {
      ...film("Harbour Lights", { kids: false, mat: 3, genres: ["drama"], year: 2022 }),
      kind: "series",
      min: undefined,
      stream: undefined,
    },
    ttl_locked: film("First Run", { kids: false, restricted: true, stream: undefined }),
  },
  series: {
    ttl_harbour: {
      seasons: [
        { id: "ssn_1", num: 1, name: both("Season 1"), eps: ["epi_11", "epi_12"] },
        { id: "ssn_2", num: 2, name: both("Season 2"), eps: ["epi_21"] },
      ],
    },
  },
  episodes: { epi_11: episode(1, 1), epi_12: episode(1, 2), epi_21: episode(2, 1) },
  channels: {
    chn_news: {
      num: 1,
      name: both("News"),
      kids: false,
      art: {},
      restricted: false,
      stream: { hls: `${MEDIA}/media/live-news/main.m3u8` },
    },
    chn_sport: {
      num: 2,
      name: both("Sport"),
      kids: true,
      art: {},
      restricted: false,
      stream: { hls: `${MEDIA}/media/live-sport/main.m3u8` },
    },
  },
  people: {},
  genres: {
    adventure: { name: both("Adventure") },
    drama: { name: both("Drama") },
    sport: { name: both("Sport") },
  },
  shorts: {
    sht_ferry: {
      name: both("A ferry's horn"),
      sec: 31,
      hls: `${MEDIA}/media/short/main.m3u8`,
      art: {},
      title: "ttl_night",
    },
  },
  screens: Object.fromEntries(
    ["home|signed-out", "home|adult", "kids-home|kids-5-8"].flatMap((key) =>
      ["tv", "other"].map((device) => [
        `${key}|${device}`,
        [
          {
            id: "sec_continue",
            type: "continue",
            title: both("Continue watching"),
            personal: true,
            row: "continue",
          },
          { id: "sec_list", type: "rail", title: both("My list"), personal: true, row: "my-list" },
          {
            id: "sec_because",
            type: "because",
            title: both("Because you watched"),
            personal: true,
            row: "because",
          },
          {
            id: "sec_films",
            type: "rail",
            title: both("All titles"),
            of: "title",
            items: ["ttl_kite", "ttl_night", "ttl_harbour", "ttl_locked"],
          },
        ],
      ]),
    ),
  ),
  guide: {
    tz: "Asia/Dubai",
    from: "2026-03-09T20:00:00Z",
    to: "2026-03-11T20:00:00Z",
    channels: {
      chn_news: [
        slot("prg_morning", "04:00", "05:00"),
        slot("prg_evening", "17:30", "18:30", { live: true }),
        slot("prg_late", "18:30", "19:30"),
      ],
      chn_sport: [slot("prg_match", "17:00", "19:15", { live: true, name: both("Lantern Cup: Live") })],
    },
  },
  art: {
    art_still: {
      "16x9-1280": {
        url: `${MEDIA}/media/assets/still.webp`,
        sha256: "0".repeat(64),
        w: 1280,
        h: 720,
        bytes: 5,
        alt: { en: "A harbour at night" },
      },
    },
  },
  search: {
    titles: {
      ttl_kite: { en: ["the", "red", "kite"], ar: ["طائره"] },
      ttl_night: { en: ["night", "ferry"], ar: ["عباره"] },
      ttl_harbour: { en: ["harbour", "lights"], ar: ["ميناء"] },
    },
    people: {},
    genres: { drama: { en: ["drama"], ar: ["دراما"] } },
  },
};
