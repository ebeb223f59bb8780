import { useEffect, useEffectEvent } from "react";
import type { LiveDescriptor, PlaybackDescriptor } from "vyx-common/models/playback";
import { localFirst } from "../../app/local-first/local-first";
import { useSession } from "../../app/session/session-provider";
import { useStreamSession } from "../session";
import { savesPosition } from "../session/saves-position";
import { usePlayerState } from "../use-player-state";
import { type HostedPicture, hostSessionOptions } from "./host-session-options";
import type { StreamHost } from "./stream-host";

/** What plays: a title, with the id that was asked for, or a channel. */
type Playing = { vod: PlaybackDescriptor; titleId?: string } | { vod?: undefined; live: LiveDescriptor };

/** Keeps a session for what a host's player shows. Returns a function, always the same, that sends the position at once. */
export function useHostSession(host: StreamHost, playing: Playing, picture: HostedPicture): () => void {
  const isSaved = savesPosition(useSession());
  const options = hostSessionOptions({ ...playing, host, picture, isSaved, store: localFirst() });
  const isResting = usePlayerState(host, (each) => each.isResting());

  const served = isResting ? null : (playing.vod ?? playing.live);
  const beatNow = useStreamSession(served, () => host.stopped("elsewhere"), options);

  const follow = useEffectEvent(() =>
    picture.subscribe(() => {
      if (host.paused(picture.isPaused())) beatNow();
    }),
  );
  useEffect(() => follow(), []);
  return beatNow;
}
