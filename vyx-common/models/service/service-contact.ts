import { createListeners, type Unsubscribe } from "../ports";
import type { HttpFetch } from "./http";
import { responsiveTimeout } from "./responsive-timeout";

/** A response may take this long. Contact is lost when nothing at all was heard of the service meanwhile. */
export const SILENCE_MS = 4000;
/** The same for a service whose last response took longer than that. */
export const SLOW_SILENCE_MS = 10_000;
/** While a response is awaited, so long a silence raises the question whether the service is there. */
export const DOUBT_MS = 1500;

export const REFRESH_PATH = "/v1/auth/refresh";

/** Whether anything is heard of the service, whatever it responds. */
export interface ServiceContact {
  isLost(): boolean;
  /** Emits when contact is lost or found again. */
  subscribe(listener: () => void): Unsubscribe;
  /** Calls the listener when only another request can tell whether there is contact. */
  onDoubted(listener: () => void): Unsubscribe;
  /** Counts as contact until a request that leaves from now on proves otherwise. */
  forget(): void;
}

interface FollowedContact extends ServiceContact {
  follow(fetch: HttpFetch): HttpFetch;
  /** Nothing is served until a response shows otherwise. */
  lose(): void;
}

/** Contact as it shows in the requests that leave through `follow`. */
export function createServiceContact(): FollowedContact {
  const changes = createListeners();
  const doubts = createListeners();
  let isLost = false;
  let heard = 0;
  let isSlow = false;
  // A connection has failed, and nothing was heard since.
  let hasFailed = false;
  // Nothing is heard. One response may be lost: the next request to leave is the check that tells.
  let doubt: { isChecked: boolean } | undefined;

  function set(lost: boolean) {
    if (isLost === lost) return;
    isLost = lost;
    changes.emit();
  }

  function hear() {
    heard += 1;
    hasFailed = false;
    doubt = undefined;
    set(false);
  }

  return {
    isLost: () => isLost,
    subscribe: changes.add,
    onDoubted: doubts.add,
    forget: hear,
    lose: () => set(true),
    follow: (fetch) => async (url, init) => {
      const heardBefore = heard;
      const hadFailed = hasFailed;
      const checked = doubt?.isChecked ? undefined : doubt;
      if (checked) checked.isChecked = true;
      const isForOthers = () => doubt?.isChecked === true && doubt !== checked;
      const loseUnlessHeard = () => set(isLost || (heard === heardBefore && !isForOthers()));
      let isLate = false;
      const stopTimers = [
        responsiveTimeout(SILENCE_MS, () => {
          isLate = true;
          if (!isSlow) loseUnlessHeard();
        }),
        responsiveTimeout(SLOW_SILENCE_MS, loseUnlessHeard),
      ];
      let heardLately = heard;
      const asking = setInterval(() => {
        if (heard === heardLately) {
          doubt ??= { isChecked: false };
          doubts.emit();
        }
        heardLately = heard;
      }, DOUBT_MS);
      try {
        const response = await fetch(url, init);
        isSlow = isLate;
        // Whether a renewal was of any use is for the session to tell.
        if (!url.endsWith(REFRESH_PATH)) hear();
        return response;
      } catch (error) {
        if (!init.signal?.aborted && heard === heardBefore) {
          // One connection may fail, with all that was under way on it. The next request tells.
          if (hadFailed) set(true);
          else setTimeout(doubts.emit);
          hasFailed = true;
        }
        throw error;
      } finally {
        for (const stop of stopTimers) stop();
        clearInterval(asking);
        if (doubt === checked) doubt = undefined;
      }
    },
  };
}
