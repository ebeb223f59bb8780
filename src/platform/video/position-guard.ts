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
 * what is on in a channel on Next. Elsewhere, a viewer has sent it by voice, or the channel's window has moved on.
 *
 * Counts as the player does, in a channel from the start of its window.
 */
export function createPositionGuard({ position, seek, isChannel }: PositionGuardOptions) {
  /** Nothing is far from it until the first report. */
  let lastSec = Number.NaN;

  const isFar = (sec: number) => Math.abs(sec - lastSec) > FAR_SEC;
  const isLost = (sec: number) => isFar(sec) && (sec < START_SEC || (isChannel() && sec > lastSec));

  return {
    /** Playback begins anew, with another stream or after the end. */
    reset() {
      lastSec = Number.NaN;
    },
    sought(sec: number) {
      lastSec = Math.max(0, sec);
    },
    /** Whether the player is where it should be. */
    reported(sec: number): boolean {
      const nowSec = isFar(sec) ? position() : sec;
      if (isLost(nowSec)) seek(Math.max(0, lastSec));
      else lastSec = nowSec;
      return !isFar(sec);
    },
  };
}
