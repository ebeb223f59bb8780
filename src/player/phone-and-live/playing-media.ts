import type { Translate } from "vyx-common/i18n";
import { breaksOf, contentDuration } from "vyx-common/models/ads";
import {
  type EngineKind,
  type EngineSource,
  episodeLine,
  type LiveDescriptor,
  type PlaybackDescriptor,
} from "vyx-common/models/playback";
import { channelInfo, type PlaybackTrackingOptions, titleInfo } from "../analytics";
import type { StartPlace } from "../start/create-title-places";

/** What plays: a title or a channel. */
export type PlayingMedia =
  | { vod: PlaybackDescriptor; live?: undefined; titleId?: string; start: StartPlace }
  /** `startSec`: where the viewer begins in the programme, unless that is the live edge. */
  | { live: LiveDescriptor; vod?: undefined; startSec?: number };

export const sourceOf = ({ vod, live }: PlayingMedia): EngineSource =>
  vod ? { streamUrl: vod.streamUrl, live: false } : { streamUrl: live.hlsUrl, live: true };

/** A channel that shows what is on air, not a programme of the past. */
export const isOnAir = ({ live }: Pick<PlayingMedia, "live">): boolean =>
  live !== undefined && live.mode !== "catch-up";

/** Analytics properties of what plays. */
export function trackingOf(media: PlayingMedia, playerEngine: EngineKind) {
  const { vod } = media;
  const breaks = breaksOf(vod ?? {});
  return {
    playerEngine,
    info: vod ? titleInfo(vod, media.titleId) : channelInfo(media.live),
    live: isOnAir(media),
    breaks,
    durationSec: (engineSec: number) => (vod ? contentDuration(vod, breaks, engineSec) : 0),
  } satisfies PlaybackTrackingOptions;
}

/** Heading for what plays, in two lines. A channel's is that of the programme. */
export function headingOf(
  { vod, live }: PlayingMedia,
  programme: { name: string } | undefined,
  t: Translate,
): { name: string; line?: string } {
  if (vod) return { name: vod.title || "", line: episodeLine(vod, t) };
  return { name: programme?.name || live.name || "", line: live.name };
}
