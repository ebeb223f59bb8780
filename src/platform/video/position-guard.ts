/** A headset's fast forward and rewind skip less, and are the viewer's wish. */
const FAR_SEC = 20;
/** The first report from the start comes no later. */
const START_SEC = 2;

interface PositionGuardOptions {
  /** Where the player is now. A report may be older than the last seek. */
  position(): number;
  seek(sec: number): void;
  isChannel(): boolean;
}

/**
 * Leads the player back from where the application didn't send it: the media session goes to the start on Previous, and to
 * what is on in a channel on Next. Elsewhere in a film, a viewer has sent it by voice.
 */
export function createPositionGuard({ position, seek, isChannel }: PositionGuardOptions) {
  /** Nothing is far from it until the first report. */
  let lastSec = Number.NaN;
  /** On the player's own count, unknown after a seek. */
  let lastPlayerSec: number | undefined;
  /** The next report may come from anywhere. */
  let isFree = false;

  const isFar = (sec: number) => Math.abs(sec - lastSec) > FAR_SEC;
  /** Where the dates of a channel have a gap, only they jump. */
  const hasJumped = (playerSec: number) =>
    lastPlayerSec === undefined || Math.abs(playerSec - lastPlayerSec) > FAR_SEC;

  return {
    /** Playback begins anew, with another stream or after the end. */
    reset() {
      isFree = true;
    },
    sought(sec: number) {
      lastSec = sec;
      lastPlayerSec = undefined;
      isFree = true;
    },
    /** Whether the player is where it should be. */
    reported(sec: number, playerSec: number): boolean {
      if (isFar(sec) && hasJumped(playerSec)) {
        if (!isFar(position())) return false;
        if (!isFree && (isChannel() || sec < START_SEC)) {
          seek(lastSec);
          return false;
        }
      }
      lastSec = sec;
      lastPlayerSec = playerSec;
      isFree = false;
      return true;
    },
  };
}
