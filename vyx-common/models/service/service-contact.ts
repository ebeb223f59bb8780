import { createListeners, type Unsubscribe } from "../ports";
import type { HttpFetch, HttpResponse } from "./http";
import { responsiveTimeout } from "./responsive-timeout";

/** A response may take this long. Contact is lost when nothing at all was heard of the service meanwhile. */
export const SILENCE_MS = 4000;
/** The same for a service whose last response took longer than that. */
export const SLOW_SILENCE_MS = 10_000;
/** A response that takes longer raises the question whether the service is there, and again each time that it has passed. */
export const OVERDUE_MS = 1500;

export const REFRESH_PATH = "/v1/auth/refresh";

/** Without a renewed session nothing else is served, whatever the service responds. */
const isNotRenewed = (url: string, { status, ok }: HttpResponse) =>
  url.endsWith(REFRESH_PATH) && !ok && status !== 401;

/** Whether anything is heard of the service, whatever it responds. */
export interface ServiceContact {
  isLost(): boolean;
  /** Emits when contact is lost or found again. */
  subscribe(listener: () => void): Unsubscribe;
  onOverdue(listener: () => void): Unsubscribe;
  /** Counts as contact until a request that leaves from now on proves otherwise. */
  forget(): void;
}

/** Contact as it shows in the requests that leave through `follow`. */
export function createServiceContact(): ServiceContact & { follow(fetch: HttpFetch): HttpFetch } {
  const changes = createListeners();
  const overdue = createListeners();
  let isLost = false;
  let heard = 0;
  let isSlow = false;

  function set(lost: boolean) {
    if (isLost === lost) return;
    isLost = lost;
    changes.emit();
  }

  function hear() {
    heard += 1;
    set(false);
  }

  return {
    isLost: () => isLost,
    subscribe: changes.add,
    onOverdue: overdue.add,
    forget: hear,
    follow: (fetch) => async (url, init) => {
      const heardBefore = heard;
      const loseUnlessHeard = () => set(isLost || heard === heardBefore);
      let isLate = false;
      const stopTimers = [
        responsiveTimeout(SILENCE_MS, () => {
          isLate = true;
          if (!isSlow) loseUnlessHeard();
        }),
        responsiveTimeout(SLOW_SILENCE_MS, loseUnlessHeard),
      ];
      const asking = setInterval(overdue.emit, OVERDUE_MS);
      try {
        const response = await fetch(url, init);
        isSlow = isLate;
        if (isNotRenewed(url, response)) set(true);
        else hear();
        return response;
      } catch (error) {
        if (!init.signal?.aborted) loseUnlessHeard();
        throw error;
      } finally {
        for (const stop of stopTimers) stop();
        clearInterval(asking);
      }
    },
  };
}
