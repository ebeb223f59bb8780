import type { EpisodeEntry, SeasonPage, TitlePage } from "../content";

/** A series of two seasons, as the service gives it to a viewer who hasn't begun it. */
export const titlePage = (more: Partial<TitlePage> = {}): TitlePage => ({
  kind: "title",
  id: "t1",
  titleKind: "series",
  name: "Harbour",
  year: 2024,
  rating: "PG",
  maturityRank: 2,
  kidsSafe: false,
  genres: ["drama", "crime"],
  genreNames: ["Drama", "Crime"],
  artwork: {},
  languages: ["ar"],
  audioTracks: ["ar", "en"],
  subtitles: ["de"],
  seasons: [1, 2].map((number) => ({ id: `s${number}`, number, name: "", episodeCount: 2 })),
  ...more,
});

export const film: Partial<TitlePage> = { titleKind: "film", seasons: [], runtimeMin: 95 };

export const episode = (number: number, more: Partial<EpisodeEntry> = {}): EpisodeEntry => ({
  id: `e${number}`,
  number,
  name: `Part ${number}`,
  durationSec: 2700,
  artwork: {},
  available: true,
  state: "unwatched",
  ...more,
});

export const seasonPage = (number: number, episodes: readonly EpisodeEntry[]): SeasonPage => ({
  titleId: "t1",
  season: { id: `s${number}`, number, name: "" },
  episodes,
});
