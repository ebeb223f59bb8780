import type { Timers, Unsubscribe } from "vyx-common/models/ports";
import { clamp } from "vyx-common/models/values";

/** So much isn't counted when the power is cut. */
const COUNTED_EVERY_MS = 10_000;

interface WatchCountOptions {
  timers: Pick<Timers, "now" | "every">;
  /** Whose profile is active. */
  watcher(): string | null;
  watched(profileId: string | null, sec: number): void;
}

/** Counts how long the picture moves. Returns a function to be told whenever it starts or stops. */
export function createWatchCount({ timers, watcher, watched }: WatchCountOptions) {
  let stop: Unsubscribe | undefined;

  function start(): Unsubscribe {
    const profileId = watcher();
    let countedAt = timers.now();
    function count() {
      const now = timers.now();
      // More has passed where the device slept or its clock was set.
      watched(profileId, clamp(now - countedAt, 0, 2 * COUNTED_EVERY_MS) / 1000);
      countedAt = now;
    }
    const cancel = timers.every(COUNTED_EVERY_MS, count);
    return () => {
      cancel();
      count();
    };
  }

  return (isPlaying: boolean) => {
    if (isPlaying === (stop !== undefined)) return;
    stop?.();
    stop = isPlaying ? start() : undefined;
  };
}
