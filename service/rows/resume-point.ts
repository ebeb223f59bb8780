import { type EpisodeRef, listedEpisodes, type ReadContext } from "vyx-common/models/content";
import type { Progress } from "vyx-common/models/local-first";
import type { Profile } from "../state/records";

/** Where a viewer goes on with a title: in a film or, of a series, in the episode that is due. */
export interface ResumePoint {
  titleId: string;
  /** The film or the episode. */
  itemId: string;
  episode?: EpisodeRef;
  positionSec: number;
  durationSec: number;
  at: string;
}

/** Episode ids of all seasons, in order. */
export const episodesOf = (context: ReadContext, titleId: string): string[] =>
  (context.release.series[titleId]?.seasons ?? []).flatMap(({ eps }) => listedEpisodes(context, eps));

export function episodeRef({ release, viewer }: ReadContext, id: string): EpisodeRef | undefined {
  const episode = release.episodes[id];
  if (!episode) return undefined;
  const { season, num, name, sec, stream } = episode;
  return {
    id,
    seasonNumber: season,
    number: num,
    name: name[viewer.lang],
    durationSec: sec,
    ...(stream?.credits === undefined ? {} : { creditsStart: stream.credits }),
  };
}

export interface Watched extends Progress {
  itemId: string;
  titleId: string;
}

/** Latest first. */
export const watchedItems = ({ release }: ReadContext, profile: Profile): Watched[] =>
  Object.entries(profile.progress)
    .filter(([, { removed }]) => !removed)
    .map(([itemId, progress]) => ({
      ...progress,
      itemId,
      titleId: release.episodes[itemId]?.series ?? itemId,
    }))
    .sort((one, other) => other.at.localeCompare(one.at));

function pointAt(context: ReadContext, profile: Profile, watched: Watched): ResumePoint | null {
  const { titleId, at } = watched;
  if (!watched.finished) {
    const { itemId, positionSec, durationSec } = watched;
    return { titleId, itemId, episode: episodeRef(context, itemId), positionSec, durationSec, at };
  }
  const episodes = episodesOf(context, titleId);
  const next = episodes[episodes.indexOf(watched.itemId) + 1];
  const episode = next && watched.itemId !== titleId ? episodeRef(context, next) : undefined;
  if (!episode) return null;
  const progress = profile.progress[episode.id];
  const positionSec = progress && !progress.finished ? progress.positionSec : 0;
  return { titleId, itemId: episode.id, episode, positionSec, durationSec: episode.durationSec ?? 0, at };
}

/** One for each title that has more to watch, the latest first. */
export function resumePoints(context: ReadContext, profile: Profile): ResumePoint[] {
  const latest = new Map<string, Watched>();
  for (const watched of watchedItems(context, profile)) {
    if (!latest.has(watched.titleId)) latest.set(watched.titleId, watched);
  }
  return [...latest.values()].flatMap((watched) => pointAt(context, profile, watched) ?? []);
}
