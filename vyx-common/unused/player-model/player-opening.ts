import { breaksOf, contentDuration } from "../../models/ads";
import { initialTracks, type TrackChoice } from "../../models/playback/controls/track-choice";
import type {
  PlaybackDescriptor,
  PlaybackMarkers,
  ServerAdBreak,
} from "../../models/playback/playback-descriptor";
import {
  channelInfo,
  type NextTarget,
  type PlaybackSnapshot,
  titleInfo,
} from "../../models/playback/playback-snapshot";
import type { EngineSource } from "../../models/playback/player-engine";
import type { PlaybackStart } from "../../models/playback/start/held-start";
import type { PlayItem } from "../../models/playback/start/play-item";
import { startPosition } from "../../models/playback/start/start-position";
import type { PlayerModelOptions, StartOptions } from "./player-model-options";

const COUNTDOWN_SEC = 8;

/** Initial state of a player. */
export interface Opening {
  source: EngineSource;
  live: boolean;
  breaks: readonly ServerAdBreak[];
  /** Seconds of content. */
  startSec: number;
  markers?: PlaybackMarkers;
  next?: NextTarget;
  countdownSec: number;
  shown: Partial<PlaybackSnapshot>;
}

function nextOf({ next, seasonNumber }: PlaybackDescriptor, nextTitle: PlayerModelOptions["nextTitle"]) {
  if (!next) return nextTitle && ({ kind: "title", ...nextTitle } as const);
  const { episodeId, number, name } = next;
  return {
    kind: "episode",
    episodeId,
    ...(seasonNumber !== undefined && { seasonNumber }),
    number,
    name,
  } as const;
}

export function openingOf(
  start: PlaybackStart,
  item: PlayItem,
  saved: TrackChoice | undefined,
  { startSec, stored }: StartOptions,
  { nextTitle, countdownSec }: Pick<PlayerModelOptions, "nextTitle" | "countdownSec">,
): Opening {
  if (start.kind === "live") {
    const { hlsUrl, mode, onNow } = start.live;
    const live = mode !== "catch-up";
    const info = { ...channelInfo(start.live), ...(onNow && { onNow }) };
    const shown = { live, info, tracks: { audio: [], text: [] }, audio: undefined, text: null };
    return {
      source: { streamUrl: hlsUrl, live },
      live,
      breaks: [],
      startSec: 0,
      countdownSec: COUNTDOWN_SEC,
      shown,
    };
  }
  const { descriptor } = start;
  const { tracks = { audio: [], text: [] } } = descriptor;
  const { audio, text = null } = initialTracks(tracks, saved);
  const durationSec = contentDuration(descriptor, [], Number.NaN);
  const positionSec = startPosition(startSec, descriptor.resumeSec, durationSec, { stored });
  return {
    source: { streamUrl: descriptor.streamUrl, live: descriptor.live === true },
    live: false,
    breaks: descriptor.ads.mode === "ssai" ? breaksOf(descriptor) : [],
    startSec: positionSec,
    markers: descriptor.markers,
    next: nextOf(descriptor, nextTitle),
    countdownSec: countdownSec ?? descriptor.next?.countdownSec ?? COUNTDOWN_SEC,
    shown: {
      live: false,
      info: titleInfo(descriptor, item.kind === "title" ? item.titleId : undefined),
      tracks,
      audio,
      text,
      durationSec,
      positionSec,
    },
  };
}
