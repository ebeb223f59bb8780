import { type LiveDescriptor, type PlaybackDescriptor, playedItem } from "vyx-common/models/playback";
import { localFirst } from "../../app/local-first/local-first";
import { useSession } from "../../app/session/session-provider";
import { useStreamSession } from "../session";
import type { Picture } from "../session/late-session";
import { savesPosition } from "../session/saves-position";
import type { StreamHost } from "./stream-host";

/** What plays: a title, with the id that was asked for, or a channel. */
type Playing = { vod: PlaybackDescriptor; titleId?: string } | { vod?: undefined; live: LiveDescriptor };

export interface HostedPicture extends Picture {
  /** Where the viewer is in a title, once playback has reached its start. */
  savedSec(): number | undefined;
  durationSec(): number | undefined;
  pause(): void;
}

/**
 * Keeps a session for what a host's player shows, and tells the host how it ends. Returns a function, always the same,
 * that sends the position at once.
 */
export function useHostSession(host: StreamHost, playing: Playing, picture: HostedPicture): () => void {
  const isSaved = savesPosition(useSession());
  const { savedSec, durationSec, isPlaying, isPaused, subscribe } = picture;

  const stopped = (why: Parameters<StreamHost["stopped"]>[0]) => {
    picture.pause();
    host.stopped(why);
  };

  return useStreamSession(playing.vod ?? playing.live, () => host.stopped("elsewhere"), {
    position: () => (isSaved ? savedSec() : undefined),
    titleId: playing.vod && playing.titleId,
    local: playing.vod && {
      ...playedItem(playing.vod),
      position: () => (host.storesFor(localFirst().owner()) ? savedSec() : undefined),
      duration: durationSec,
      store: localFirst(),
    },
    wanted: isSaved
      ? {
          item: host.item(),
          picture: { isPlaying, isPaused, subscribe },
          onRefused(error) {
            picture.pause();
            host.refused(error);
          },
          onResumed: playing.vod && host.resumed,
        }
      : undefined,
    onBeatAccepted: host.beatAccepted,
    onKidsStop: stopped,
    onBackground: () => stopped("background"),
  });
}
