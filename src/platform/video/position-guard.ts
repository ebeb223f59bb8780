/** A headset's fast forward and rewind skip less, and are the viewer's wish. */
const FAR_SEC = 20;
/** The player reports so soon after it went to the start. */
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
  let lastSec: number | undefined;
  /** On the player's own count, unknown after a seek. */
  let lastPlayerSec: number | undefined;
  let isSought = false;

  const isFar = (sec: number) => lastSec !== undefined && Math.abs(sec - lastSec) > FAR_SEC;
  /** Where the dates of a channel have a gap, only they jump. */
  const hasJumped = (playerSec: number) =>
    lastPlayerSec === undefined || Math.abs(playerSec - lastPlayerSec) > FAR_SEC;

  return {
    /** Playback may begin anywhere now. */
    reset() {
      lastSec = undefined;
    },
    sought(sec: number) {
      lastSec = sec;
      lastPlayerSec = undefined;
      isSought = true;
    },
    /** Whether the player is where it should be. */
    reported(sec: number, playerSec: number): boolean {
      if (isFar(sec) && hasJumped(playerSec)) {
        if (!isFar(position())) return false;
        if (!isSought && (isChannel() || sec < START_SEC) && lastSec !== undefined) {
          seek(lastSec);
          return false;
        }
      }
      lastSec = sec;
      lastPlayerSec = playerSec;
      isSought = false;
      return true;
    },
  };
}
