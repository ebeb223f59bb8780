import type { EngineSource } from "vyx-common/models/playback";

/** A stream that was loaded again counts as back in place when it reports a position this little before it. */
const BACK_IN_PLACE_SEC = 2;

/** Turns the player's time into positions in the stream, and back. */
export function createStreamClock() {
  let live = false;
  let origin: number | undefined = 0;
  let awaited: number | undefined;

  return {
    loading({ startSec = 0 }: EngineSource) {
      awaited = startSec > 0 ? startSec : undefined;
    },
    /** A live stream is counted from its live edge, which is the end of one that is over. */
    loaded({ live: isLive = false }: EngineSource, playerSec: number, durationSec: number) {
      live = isLive;
      origin = isLive ? undefined : 0;
      if (isLive && durationSec > 0 && Number.isFinite(durationSec)) origin = durationSec;
      if (playerSec > 0) origin ??= playerSec;
    },
    /** Where the viewer is when the player reports `playerSec`. */
    position(playerSec: number): number {
      if (playerSec > 0) origin ??= playerSec;
      const position = origin === undefined ? 0 : playerSec - origin;
      if (awaited !== undefined && position < awaited - BACK_IN_PLACE_SEC) return awaited;
      awaited = undefined;
      return live ? position : Math.max(0, position);
    },
    /** The player's time for a position to go to. */
    seekTarget(sec: number, playerSec: () => number): number {
      if (awaited !== undefined) awaited = sec;
      return Math.max(0, (origin ?? playerSec()) + sec);
    },
  };
}
