import type { Timers, Unsubscribe } from "vyx-common/models/ports";
import { createPlayback } from "../video/video-player-playback";
import type { VideoPlayer } from "../video/video-player-port";
import { videoSource } from "../video/video-player-source";
import type { NativeAd } from "./native-player-port";

const PROGRESS_SEC = 0.25;
/** An ad that stands still for so long is given up, so that the content goes on. */
export const AD_STALL_MS = 10_000;

export interface AdEvents {
  /** The first picture is there. */
  onStart(): void;
  onProgress(positionSec: number, durationSec: number): void;
  onEnd(): void;
  onFail(code: "MEDIA" | "STALLED"): void;
  onInterrupted(): void;
  onResumed(): void;
}

/** Shows one ad after the other on a player of their own. */
export function createAdScreen(player: VideoPlayer, events: AdEvents, timers: Pick<Timers, "after">) {
  let shown: NativeAd | undefined;
  let isLoaded = false;
  let hasStarted = false;
  let wanted = false;
  let cancelStall: Unsubscribe = () => {};

  /** Ignores events of an ad that was removed. */
  const ifShown = (emit: () => void) => () => {
    if (shown) emit();
  };

  function watchStall() {
    cancelStall();
    cancelStall = timers.after(AD_STALL_MS, () => events.onFail("STALLED"));
  }

  const interrupted = ifShown(() => {
    pause();
    events.onInterrupted();
  });

  const playback = createPlayback(
    player,
    {
      onPlayingChange(isPlaying) {
        if (!isPlaying || !shown || hasStarted) return;
        hasStarted = true;
        events.onStart();
      },
      onInterrupted: interrupted,
      onResumed: ifShown(events.onResumed),
      onError: ifShown(() => events.onFail("MEDIA")),
      onEnded: ifShown(() => {
        // Something has resumed it so shortly before that nobody knows.
        if (!wanted) events.onResumed();
        events.onEnd();
      }),
    },
    timers,
  );
  player.timeUpdateEventInterval = PROGRESS_SEC;
  const progress = player.addListener("timeUpdate", ({ currentTime }) => {
    if (!shown || !hasStarted) return;
    if (wanted) watchStall();
    events.onProgress(currentTime, player.duration);
  });

  function play() {
    wanted = true;
    watchStall();
    if (isLoaded) playback.play().catch(interrupted);
  }

  function pause() {
    wanted = false;
    cancelStall();
    playback.pause();
  }

  return {
    async show(ad: NativeAd) {
      shown = ad;
      isLoaded = false;
      hasStarted = false;
      watchStall();
      try {
        await playback.load(videoSource(ad.uri, ad.mimeType));
      } catch {
        // The player reports a broken ad itself.
        return;
      }
      if (shown !== ad) return;
      isLoaded = true;
      if (wanted) play();
    },
    play,
    pause,
    hide() {
      shown = undefined;
      pause();
    },
    destroy() {
      shown = undefined;
      cancelStall();
      progress.remove();
      playback.destroy();
    },
  };
}
