/** Where a viewer was in an item, and when, in ms. */
export interface Place {
  sec: number;
  at: number;
  /** The end of the item, from where it begins again. */
  isEnd?: boolean;
}

/** All that is known of where a viewer got to in an item. */
export interface KnownPlaces {
  /** Where the viewer has just said that they want to begin. */
  chosenSec?: number;
  /** Where this player was last. `stored`: where the viewer wanted to begin, and never got to. */
  own?: Place & { stored?: boolean };
  /** The viewer returns to a title, which they may have finished since: this player had it open, or a screen offered it. */
  isReturn?: boolean;
  /** The position stored on the device, including the last one read from the service. */
  kept?: Place;
  /** The resume position of the descriptor, which doesn't say since when. */
  resumeSec?: number;
  /** The service has just returned it, and had been sent all that the device kept. */
  isResumeCurrent: boolean;
  /** `kept` includes everything that the service knows. */
  isComplete: boolean;
}

export interface NewestPlace {
  sec: number;
  /** Kept from an earlier time, not where the viewer was a moment ago. */
  stored: boolean;
  /** False while the service may know of a later one. */
  isCertain: boolean;
}

/** Whole seconds are what is kept and sent, a little after the player was there. */
const isSame = (own: Place, sec: number) => Math.floor(own.sec) === Math.floor(sec);

/** Whether an item has been watched to its end elsewhere since this player was left in it, or only opened. */
export const isFinishedSince = (own: Place | undefined, openedAt: number, kept: Place | undefined): boolean =>
  kept?.isEnd === true && kept.at >= (own?.at ?? openedAt) && !(own && isSame(own, kept.sec));

/** Where a viewer goes on: at the newest of all places, unless they have just chosen one. */
export function newestPlace(known: KnownPlaces): NewestPlace {
  const { chosenSec, own, isReturn, kept, resumeSec = 0, isResumeCurrent, isComplete } = known;
  if (chosenSec !== undefined) return { sec: chosenSec, stored: true, isCertain: true };
  const ownPlace = { sec: own?.sec ?? 0, stored: own?.stored ?? false };
  const isOwnKept = own !== undefined && kept !== undefined && isSame(own, kept.sec);
  const isOwnLater = own !== undefined && !isOwnKept && !(kept && kept.at >= own.at);

  if (isResumeCurrent && !isComplete && !isOwnLater) {
    if (own && isSame(own, resumeSec)) return { ...ownPlace, isCertain: true };
    // 0 may also stand for a title that was left in its credits, or finished elsewhere.
    if (!isReturn || resumeSec > 0) return { sec: resumeSec, stored: true, isCertain: true };
  }
  if (isOwnKept || isOwnLater) return { ...ownPlace, isCertain: isComplete };
  const sec = kept?.isEnd ? 0 : (kept?.sec ?? resumeSec);
  return { sec, stored: true, isCertain: isComplete };
}
