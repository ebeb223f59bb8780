import {
  channelFor,
  listedEpisodes,
  type ReadContext,
  type ReleaseTitle,
  shortVisible,
  type TitleStream,
  titleVisible,
} from "vyx-common/models/content";
import type { Fixture } from "../matches/fixtures";
import { episodesOf } from "../rows/resume-point";

/** The stream behind an id, for this viewer. */
export interface Playable {
  /** The film, the episode or the match: what positions and sessions belong to. */
  itemId: string;
  titleId: string;
  name: string;
  stream: TitleStream;
  durationSec?: number;
  title?: ReleaseTitle;
  episodeId?: string;
  live?: true;
}

function filmOf({ release, viewer }: ReadContext, titleId: string): Playable | null {
  const title = release.titles[titleId];
  if (!title?.stream) return null;
  const { name, stream, min } = title;
  const durationSec = min === undefined ? {} : { durationSec: min * 60 };
  return { itemId: titleId, titleId, name: name[viewer.lang], stream, title, ...durationSec };
}

function episodeOf(context: ReadContext, episodeId: string): Playable | null {
  const { release, viewer } = context;
  const episode = listedEpisodes(context, [episodeId]).length > 0 ? release.episodes[episodeId] : undefined;
  const title = episode && release.titles[episode.series];
  if (!title || !episode.stream) return null;
  return {
    itemId: episodeId,
    titleId: episode.series,
    episodeId,
    name: title.name[viewer.lang],
    stream: episode.stream,
    durationSec: episode.sec,
    title,
  };
}

function shortOf(context: ReadContext, id: string): Playable | null {
  const short = context.release.shorts[id];
  if (!short || !shortVisible(context, short)) return null;
  const { name, hls, sec } = short;
  return { itemId: id, titleId: id, name: name[context.viewer.lang], stream: { hls }, durationSec: sec };
}

function matchOf(context: ReadContext, matches: readonly Fixture[], titleId: string): Playable | null {
  const match = matches.find((candidate) => candidate.titleId === titleId);
  const channelId = match?.channelId ?? "";
  const channel = context.release.channels[channelId];
  if (!match || !channel?.stream || !channelFor(context, channelId, channel)) return null;
  const { stream } = channel;
  const name = `${match.home.name ?? match.home.code} – ${match.away.name ?? match.away.code}`;
  return { itemId: titleId, titleId, name, stream, live: true };
}

/** A series plays the episode that is due, else its first. */
export function playableOf(
  context: ReadContext,
  matches: readonly Fixture[],
  id: string,
  dueEpisode: (titleId: string) => string | undefined,
): Playable | null {
  const { release } = context;
  const titleId = release.episodes[id]?.series ?? id;
  if (release.titles[titleId] && !titleVisible(context, titleId)) return null;
  const episodeId = release.series[id] ? (dueEpisode(id) ?? episodesOf(context, id)[0]) : id;
  return (
    episodeOf(context, episodeId ?? "") ??
    filmOf(context, id) ??
    shortOf(context, id) ??
    matchOf(context, matches, id)
  );
}
