import { channelFor, type GuideSlot, type ReadContext } from "vyx-common/models/content";
import type { AdPlan, LiveDescriptor, PlaybackDescriptor } from "vyx-common/models/playback";
import { recordedStream } from "../media/recordings";
import { episodeRef, episodesOf } from "../rows/resume-point";
import type { Playable } from "./playable";

export interface Grant {
  sessionId: string;
  heartbeatSec: number;
  ads: AdPlan;
}

function tracksOf({ viewer }: ReadContext, { title }: Playable): PlaybackDescriptor["tracks"] {
  const names = new Intl.DisplayNames(viewer.lang, { type: "language" });
  const label = (language: string) => names.of(language) ?? language;
  return {
    audio: (title?.audio ?? []).map((language, index) => ({
      id: `audio-${language}`,
      label: label(language),
      role: index === 0 ? "main" : "dub",
      language,
    })),
    text: (title?.subs ?? []).map((language) => ({
      id: `text-${language}`,
      label: label(language),
      role: "subtitle",
      language,
    })),
  };
}

export function playbackDescriptor(
  context: ReadContext,
  playable: Playable,
  resumeSec: number,
  grant: Grant,
): PlaybackDescriptor {
  const { viewer } = context;
  const { titleId, episodeId, name, stream, durationSec, live } = playable;
  const episode = episodeId ? episodeRef(context, episodeId) : undefined;
  const following = episodesOf(context, titleId);
  const next = episodeId ? episodeRef(context, following[following.indexOf(episodeId) + 1] ?? "") : undefined;
  return {
    ...grant,
    titleId,
    title: name,
    streamUrl: stream.hls,
    resumeSec,
    ...(episode && {
      episodeId: episode.id,
      seasonNumber: episode.seasonNumber,
      episodeNumber: episode.number,
    }),
    ...(durationSec !== undefined && { durationSec }),
    ...(stream.chapters && {
      chapters: stream.chapters.map((chapter) => ({ startSec: chapter.at, name: chapter.name[viewer.lang] })),
    }),
    markers: { introStart: stream.introStart, introEnd: stream.introEnd, creditsStart: stream.credits },
    ...(playable.title && { tracks: tracksOf(context, playable) }),
    ...(next && { next: { episodeId: next.id, number: next.number, name: next.name } }),
    ...(live && { live }),
  };
}

const holds = (slot: GuideSlot, now: number) => Date.parse(slot.start) <= now && now < Date.parse(slot.end);

/** A past programme is played from the archive while its catch-up time runs. Null when there is nothing to play. */
export function liveDescriptor(
  context: ReadContext,
  channelId: string,
  slotId: string | null,
  grant: Grant,
): LiveDescriptor | null {
  const { release, viewer, now } = context;
  const channel = release.channels[channelId];
  const slots = release.guide.channels[channelId] ?? [];
  const onNow = slots.find((slot) => holds(slot, now));
  const programme = slotId ? slots.find(({ id }) => id === slotId) : onNow;
  if (!channel?.stream || !channelFor(context, channelId, channel) || (slotId && !programme)) return null;
  const endedMs = programme ? now - Date.parse(programme.end) : -1;
  const isPast = endedMs >= 0;
  if (programme && (Date.parse(programme.start) > now || endedMs >= programme.catchUp * 3_600_000))
    return null;
  return {
    ...grant,
    channelId,
    name: channel.name[viewer.lang],
    number: channel.num,
    hlsUrl: isPast && programme ? recordedStream(channel.stream.hls, programme) : channel.stream.hls,
    mode: isPast ? "catch-up" : "live",
    live: !isPast,
    startOverAllowed: !isPast && (programme?.startOver ?? false),
    liveEdgeOffsetSec: programme ? Math.floor((now - Date.parse(programme.start)) / 1000) : 0,
    ...(onNow && { onNow: { name: onNow.name[viewer.lang], start: onNow.start, end: onNow.end } }),
    ...(programme && { programme: { name: programme.name[viewer.lang] } }),
  };
}
