import {
  type ContentLanguage,
  type ContentRelease,
  channelFor,
  type LocalText,
  listedEpisodes,
  type ReadContext,
  type TitleStream,
  titleVisible,
  type Viewer,
} from "../../content";
import { entryOf } from "../../values";
import { type LiveDescriptor, NO_ADS, type PlaybackDescriptor } from "../playback-descriptor";
import type { ReleaseItem } from "./local-ads";
import type { PlayItem } from "./play-item";

const HELD_HEARTBEAT_SEC = 300;

export type PlaybackStart =
  { kind: "title"; descriptor: PlaybackDescriptor } | { kind: "live"; live: LiveDescriptor };

export interface HeldStartOptions {
  locale?: ContentLanguage;
  /** Whose rules decide; without one, a guest's. */
  viewer?: Viewer;
  /** Milliseconds; the device's time without it. */
  now?: number;
  /** The saved position of a title or an episode. */
  resumeSec?(id: string): number | undefined;
}

interface StreamOf {
  titleId: string;
  episodeId?: string;
  title: string;
  seasonNumber?: number;
  episodeNumber?: number;
  durationSec?: number;
  resumeSec?: number;
}

const textIn = (locale: ContentLanguage, text: LocalText) => text[locale] || text.en;

function contextOf(release: ContentRelease, options: HeldStartOptions): ReadContext {
  const { locale = "en", now = Date.now() } = options;
  const guest: Viewer = { audience: "signed-out", deviceClass: "other", platform: "android", lang: locale };
  return { release, viewer: options.viewer ?? guest, now };
}

/** A title, else an episode with its series. */
export function releaseItem({ titles, episodes }: ContentRelease, id: string): ReleaseItem | undefined {
  const title = entryOf(titles, id);
  if (title) return { kind: "title", title };
  const episode = entryOf(episodes, id);
  const series = episode && entryOf(titles, episode.series);
  return series && { kind: "episode", episode, series };
}

function mayPlay(context: ReadContext, id: string, item: ReleaseItem): boolean {
  if (item.kind === "title") return !item.title.restricted && titleVisible(context, id);
  const { episode, series } = item;
  if (series.restricted || !titleVisible(context, episode.series)) return false;
  return listedEpisodes(context, [id]).length > 0;
}

export function descriptorOf(stream: TitleStream, of: StreamOf, locale: ContentLanguage): PlaybackDescriptor {
  const { chapters = [], introStart, introEnd, credits } = stream;
  const { titleId, episodeId, title, seasonNumber, episodeNumber, durationSec, resumeSec = 0 } = of;
  const markers = {
    ...(introStart !== undefined && { introStart }),
    ...(introEnd !== undefined && { introEnd }),
    ...(credits !== undefined && { creditsStart: credits }),
  };
  return {
    sessionId: "",
    titleId,
    ...(episodeId !== undefined && { episodeId }),
    title,
    ...(seasonNumber !== undefined && { seasonNumber }),
    ...(episodeNumber !== undefined && { episodeNumber }),
    ...(durationSec !== undefined && { durationSec }),
    ...(chapters.length > 0 && {
      chapters: chapters.map(({ at, name }) => ({ startSec: at, name: textIn(locale, name) })),
    }),
    ...(Object.keys(markers).length > 0 && { markers }),
    resumeSec: Math.max(0, resumeSec),
    streamUrl: stream.hls,
    heartbeatSec: HELD_HEARTBEAT_SEC,
    ads: NO_ADS,
  };
}

function heldChannel(
  context: ReadContext,
  channelId: string,
  locale: ContentLanguage,
): LiveDescriptor | undefined {
  const channel = entryOf(context.release.channels, channelId);
  if (!channel?.stream?.hls || channel.restricted || !channelFor(context, channelId, channel))
    return undefined;
  return {
    sessionId: "",
    channelId,
    name: textIn(locale, channel.name),
    number: channel.num,
    hlsUrl: channel.stream.hls,
    mode: "live",
    live: true,
    startOverAllowed: false,
    liveEdgeOffsetSec: 0,
    heartbeatSec: HELD_HEARTBEAT_SEC,
    ads: NO_ADS,
  };
}

function heldTitle(
  context: ReadContext,
  id: string,
  { locale = "en", resumeSec }: HeldStartOptions,
): PlaybackDescriptor | undefined {
  const item = releaseItem(context.release, id);
  if (!item || !mayPlay(context, id, item)) return undefined;
  const { stream } = item.kind === "title" ? item.title : item.episode;
  if (!stream?.hls) return undefined;
  const resume = { resumeSec: resumeSec?.(id) };
  if (item.kind === "title") {
    const { name, min } = item.title;
    const of = { titleId: id, title: textIn(locale, name), ...(min && { durationSec: min * 60 }), ...resume };
    return descriptorOf(stream, of, locale);
  }
  const { series: titleId, season, num, sec } = item.episode;
  const of = { titleId, episodeId: id, title: textIn(locale, item.series.name), durationSec: sec, ...resume };
  return descriptorOf(stream, { ...of, seasonNumber: season, episodeNumber: num }, locale);
}

/** A start out of the held release, for a viewer whom its rules let watch the item. */
export function heldStart(
  item: PlayItem,
  release: ContentRelease | null | undefined,
  options: HeldStartOptions,
): PlaybackStart | undefined {
  if (!release) return undefined;
  const context = contextOf(release, options);
  if (item.kind === "live") {
    const live = heldChannel(context, item.channelId, options.locale ?? "en");
    return live && { kind: "live", live };
  }
  const descriptor = heldTitle(context, item.titleId, options);
  return descriptor && { kind: "title", descriptor };
}
