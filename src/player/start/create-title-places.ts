import type { LocalFirstStore } from "vyx-common/models/local-first";
import {
  isFinishedSince,
  type KnownPlaces,
  type NewestPlace,
  newestPlace,
  type PlaybackDescriptor,
  playedItem,
} from "vyx-common/models/playback";
import type { Timers } from "vyx-common/models/ports";

/** A start waits no longer than this to learn how old the service's positions are. */
const TIMES_WITHIN_MS = 1000;
const READ_AGAIN_MS = 5000;

/** Where playback is to begin. */
export interface StartPlace extends Pick<NewestPlace, "sec" | "stored"> {
  /** Set while the service may know of a later place: the newest that is known by now, if there is still one. */
  newest?(): StartPlace | undefined;
}

export interface TitlePlacesOptions {
  /** Chosen by the viewer. */
  startSec?: number;
  /** A screen has offered the title as one to go on with. It may have been finished elsewhere since. */
  isDue?: boolean;
  store(): Pick<LocalFirstStore, "loaded" | "place" | "hasUnsentPlace" | "followPlaces" | "refresh">;
  timers: Pick<Timers, "now" | "after">;
}

type Started = Pick<PlaybackDescriptor, "episodeId" | "titleId" | "sessionId" | "resumeSec">;

/** Decides on the start position of each stream that a title's player opens. */
export function createTitlePlaces({ startSec: chosenSec, isDue, store, timers }: TitlePlacesOptions) {
  let own: KnownPlaces["own"];
  let playedId: string | undefined;
  let mayReadAgain = true;
  /** When the viewer opened the title. */
  let openedAt: number | undefined;

  /** Refreshes the service's positions and their times; settles in time for a start to go on without them. */
  function readTimes(): Promise<unknown> {
    mayReadAgain = false;
    timers.after(READ_AGAIN_MS, () => {
      mayReadAgain = true;
    });
    const late = new Promise<void>((resolve) => timers.after(TIMES_WITHIN_MS, resolve));
    return Promise.race([store().refresh(), late]);
  }

  return {
    /** The player is at this place. */
    reached(sec: number) {
      if (sec !== own?.sec || own.stored) own = { sec, at: timers.now() };
    },
    /** Returns a function that forgets where the player has been since. */
    mark(): () => void {
      const marked = own;
      return () => {
        own = marked;
      };
    },
    /**
     * To be called with the request for a stream. What it returns decides once there is a response. `onOver` is called
     * when there is no place to go on at: the viewer has finished the title elsewhere. `dueIn` names the series whose
     * next episode they want instead.
     */
    next(titleId: string, onOver: (dueIn?: string) => void) {
      const requestedAt = timers.now();
      const isReturn = openedAt !== undefined;
      const isOffer = isDue === true && !isReturn && chosenSec === undefined;
      const beganAt = openedAt ?? requestedAt;
      openedAt = beganAt;

      /** The viewer has finished elsewhere what they had begun or only opened here. */
      const isOver = () =>
        isReturn && playedId !== undefined && isFinishedSince(own, beganAt, store().place(playedId));

      async function look() {
        await store().loaded();
        const isUnsent = store().hasUnsentPlace(titleId);
        // In parallel with the start, if they may be needed.
        return {
          isUnsent,
          isComplete: store().followPlaces(),
          times: chosenSec === undefined && (isReturn || isOffer || isUnsent) ? readTimes() : undefined,
        };
      }
      const looked = look();

      return async (descriptor: Started, isHeld = false): Promise<StartPlace> => {
        const { isUnsent, isComplete, times } = await looked;
        const { itemId } = playedItem(descriptor);
        if (playedId !== undefined && itemId !== playedId) {
          // A series has come to another episode elsewhere, perhaps after the end of this one.
          await times;
          if (isOver()) onOver();
          own = undefined;
        }
        playedId = itemId;
        const hasResponded = descriptor.sessionId !== "" && !isHeld;

        /** True when playback here is over, which has been reported. */
        function isEnded(): boolean {
          const { episodeId, titleId: seriesId, resumeSec } = descriptor;
          const isKnown = isComplete() || (hasResponded && resumeSec === 0);
          const isOutdated = isOffer && episodeId !== undefined && isKnown && store().place(itemId)?.isEnd;
          if (isOutdated) onOver(seriesId === titleId ? undefined : seriesId);
          else if (isOver()) onOver();
          else return false;
          return true;
        }

        function decide(): NewestPlace {
          const { resumeSec } = descriptor;
          const kept = store().place(itemId);
          const isGuestBehind = kept?.isGuests === true && kept.sec <= resumeSec;
          return newestPlace({
            chosenSec,
            own,
            isReturn: isReturn || isOffer,
            kept,
            resumeSec,
            isResumeCurrent: hasResponded && (!isUnsent || isGuestBehind),
            isComplete: isComplete(),
          });
        }

        function placeOf({ isCertain, ...place }: NewestPlace): StartPlace {
          if (isCertain) return place;
          return {
            ...place,
            newest() {
              if (mayReadAgain) void readTimes();
              return isEnded() ? undefined : placeOf(decide());
            },
          };
        }

        // Without a response to the start, there will hardly be one to this.
        if (hasResponded && !decide().isCertain) await (times ?? readTimes());
        isEnded();
        const place = decide();
        if (chosenSec !== undefined) own = { sec: chosenSec, at: requestedAt, stored: true };
        chosenSec = undefined;
        return placeOf(place);
      };
    },
  };
}

export type TitlePlaces = ReturnType<typeof createTitlePlaces>;
