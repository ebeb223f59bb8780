import type { AdReport, AdState } from "../ads";
import type { FeatureState } from "../availability";
import { NEXT_OFF, type NextCardState } from "./controls/next-card";
import type { DescriptorTracks, LiveDescriptor, PlaybackDescriptor } from "./playback-descriptor";
import type { KidsStopCode } from "./session-rules";

export type PlaybackStatus =
  "idle" | "loading" | "playing" | "paused" | "buffering" | "ended" | "error" | "unavailable";

/** What is being played. */
export type PlaybackInfo =
  | { kind: "title"; name: string; titleId?: string; seasonNumber?: number; episodeNumber?: number }
  | {
      kind: "channel";
      name: string;
      channelId: string;
      onAir: boolean;
      onNow?: LiveDescriptor["onNow"];
    };

export type PlayerError =
  | { kind: "engine" | "start"; code: string; canRetry: true }
  | { kind: "elsewhere"; canRetry: true }
  | { kind: "kids"; code: KidsStopCode; canRetry: false }
  | { kind: "auth" | "unavailable"; canRetry: false };

export type NextTarget =
  | { kind: "episode"; episodeId: string; seasonNumber?: number; number: number; name: string }
  | { kind: "title"; titleId: string; name: string };

export interface LiveState {
  behindSec: number;
  atEdge: boolean;
  canStartOver: boolean;
}

/** Everything about a playback at one moment. */
export interface PlaybackSnapshot {
  readonly status: PlaybackStatus;
  readonly live: boolean;
  /** Seconds of content. */
  readonly positionSec: number;
  readonly durationSec: number;
  readonly ad: AdState | null;
  readonly canSkipAd: boolean;
  /** From 0 to 1. */
  readonly volume: number;
  readonly muted: boolean;
  readonly tracks: DescriptorTracks;
  readonly audio?: string;
  /** Null for subtitles off. */
  readonly text: string | null;
  readonly next: NextCardState & { target?: NextTarget };
  readonly info?: PlaybackInfo;
  readonly error?: PlayerError;
  readonly unavailable?: FeatureState;
  readonly liveState?: LiveState;
  /** The stream ended before it had begun. */
  readonly replay?: boolean;
  readonly adEvents?: readonly AdReport[];
}

const KEPT_AD_EVENTS = 50;

export const IDLE_SNAPSHOT: PlaybackSnapshot = {
  status: "idle",
  live: false,
  positionSec: 0,
  durationSec: 0,
  ad: null,
  canSkipAd: false,
  volume: 1,
  muted: false,
  tracks: { audio: [], text: [] },
  text: null,
  next: NEXT_OFF,
};

export const withAdReport = ({ adEvents = [] }: PlaybackSnapshot, report: AdReport): readonly AdReport[] =>
  [...adEvents, report].slice(-KEPT_AD_EVENTS);

export function titleInfo(
  descriptor: Partial<Pick<PlaybackDescriptor, "title" | "titleId" | "seasonNumber" | "episodeNumber">>,
  itemId?: string,
): PlaybackInfo {
  const { title = "", seasonNumber, episodeNumber } = descriptor;
  const titleId = descriptor.titleId || itemId;
  return {
    kind: "title",
    name: title,
    ...(titleId && { titleId }),
    ...(seasonNumber !== undefined && { seasonNumber }),
    ...(episodeNumber !== undefined && { episodeNumber }),
  };
}

export const channelInfo = ({ name, channelId, live }: LiveDescriptor): PlaybackInfo => ({
  kind: "channel",
  name,
  channelId,
  onAir: live,
});
