import { type PlaybackDescriptor, type PlaybackEnd, playedItem } from "vyx-common/models/playback";
import type { Picture } from "../session/late-session";
import type { LocalProgressTarget } from "../session/save-local";
import type { StreamSessionOptions } from "../session/stream-session";
import type { StreamHost } from "./stream-host";

export interface HostedPicture extends Picture {
  /** Where the viewer is in a title, once playback has reached its start. */
  savedSec(): number | undefined;
  durationSec(): number | undefined;
  pause(): void;
}

export interface HostSession {
  host: StreamHost;
  picture: HostedPicture;
  /** The title that plays, with the id that was asked for. A channel has none. */
  vod?: PlaybackDescriptor;
  titleId?: string;
  /** The service keeps where the viewer is. */
  isSaved: boolean;
  store: LocalProgressTarget["store"] & { owner(): string };
}

/** Gives the session what it saves, and tells the host how it ends. */
export function hostSessionOptions(session: HostSession): StreamSessionOptions {
  const { host, picture, vod, titleId, isSaved, store } = session;
  const { savedSec } = picture;

  function stopped(why: Extract<PlaybackEnd, { kind: "stopped" }>["why"]) {
    picture.pause();
    host.stopped(why);
  }

  return {
    position: () => (isSaved ? savedSec() : undefined),
    titleId: vod && titleId,
    local: vod && {
      ...playedItem(vod),
      position: () => (host.storesFor(store.owner()) ? savedSec() : undefined),
      duration: picture.durationSec,
      store,
    },
    wanted: isSaved
      ? {
          item: host.item(),
          picture,
          onStarted: host.told,
          onRefused(error) {
            picture.pause();
            host.refused(error);
          },
          onResumed: vod && host.resumed,
        }
      : undefined,
    onBeatAccepted: host.beatAccepted,
    onKidsStop: stopped,
    onBackground: () => stopped("background"),
  };
}
