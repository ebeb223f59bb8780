import { createVideoPlayer as createPlatformPlayer, type VideoPlayer as PlatformPlayer } from "expo-video";
import type { VideoPlayer, VideoPlayerEvents } from "./video-player-port";

/** Rejects when the stream fails before anything is known of it, or when another one takes its place. */
function sourceLoaded(player: PlatformPlayer, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const subscriptions = [
      player.addListener("sourceLoad", () => settle(resolve)),
      player.addListener("statusChange", ({ status, error }) => {
        if (status === "error")
          settle(() => reject(new Error(error?.message ?? "The stream can't be played.")));
      }),
    ];
    const stop = () => settle(() => reject(new Error("Another stream was opened.")));
    signal.addEventListener("abort", stop);

    function settle(tell: () => void) {
      for (const subscription of subscriptions) subscription.remove();
      signal.removeEventListener("abort", stop);
      tell();
    }
  });
}

/** Leaves out the time of a picture that stands still, which Android goes on reporting. */
function whenMoved(listener: VideoPlayerEvents["timeUpdate"]): VideoPlayerEvents["timeUpdate"] {
  let toldSec: number | undefined;
  return (event) => {
    if (event.currentTime === toldSec) return;
    toldSec = event.currentTime;
    listener(event);
  };
}

/** A player without a source. */
export function createVideoPlayer(): VideoPlayer {
  const player = createPlatformPlayer(null);
  const { replaceAsync, addListener, release } = player;
  let opening = new AbortController();
  // Android's default shifts the pitch with the speed.
  player.preservesPitch = true;

  const own: Pick<VideoPlayer, "replaceAsync" | "addListener" | "release"> = {
    /** Android's resolves before it knows anything of the stream. */
    async replaceAsync({ isLive, ...source }) {
      opening.abort();
      opening = new AbortController();
      const isJoined = isLive && sourceLoaded(player, opening.signal);
      await Promise.all([isJoined, replaceAsync.call(player, source)]);
    },
    addListener(name, listener) {
      const told = name === "timeUpdate" ? whenMoved(listener as VideoPlayerEvents["timeUpdate"]) : listener;
      return addListener.call(player, name, told as never);
    },
    release() {
      opening.abort();
      release.call(player);
    },
  };
  // Exchanged on the platform's object itself, since that is what the surface needs.
  const platform: Omit<VideoPlayer, "addListener"> = player;
  return Object.assign(platform, own);
}

/** Devices have everything at hand. */
export function prepareVideoPlayer(): void {}
