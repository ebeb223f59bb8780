import { both, flag, list, moment, number, oneOf, orElse, record, text, type ValueOf } from "../values";
import { artworkRule, titleItemRule, watchProgress } from "./screen-records";

const texts = orElse(list(text), []);
const season = record({ id: text, number }, { name: orElse(text, ""), episodeCount: number });

export const titlePageRule = both(
  titleItemRule,
  record(
    {},
    {
      /** One for each of `genres`, in the same order. */
      genreNames: texts,
      languages: texts,
      subtitles: texts,
      audioTracks: texts,
      seasons: orElse(list(season), []),
      availableUntil: moment,
      /** This and the marks below come from the service alone. */
      resume: record(watchProgress, { episodeId: text, seasonNumber: number, episodeNumber: number }),
      inMyList: flag,
      favourite: flag,
      liked: flag,
      versions: record({ myList: number, favourite: number, like: number }),
    },
  ),
);
export interface TitlePage extends ValueOf<typeof titlePageRule> {}

const episodeEntry = record(
  { id: text, number, name: text, durationSec: number },
  {
    artwork: artworkRule,
    synopsis: text,
    available: orElse(flag, true),
    availableFrom: moment,
    creditsStart: number,
    state: orElse(oneOf(["unwatched", "in-progress", "watched", "upcoming"]), "unwatched"),
    progress: record(watchProgress),
  },
);
export interface EpisodeEntry extends ValueOf<typeof episodeEntry> {}

export const seasonPageRule = record({ season, episodes: list(episodeEntry) }, { titleId: text });
export interface SeasonPage extends ValueOf<typeof seasonPageRule> {}

export const relatedListRule = record({ items: list(titleItemRule) }, { titleId: text });
export interface RelatedList extends ValueOf<typeof relatedListRule> {}
