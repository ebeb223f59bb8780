export const PREROLL_CAP_WATCH_MS = 600_000;

/** Keeps episodes that follow by themselves from opening with an ad each time. */
export interface PrerollCap {
  allows(autoplayed: boolean): boolean;
  /** An ad before the content was shown. */
  played(): void;
  /** Whether content is being watched, ads not counted. */
  watching(on: boolean): void;
  /** Since the last ad before content. */
  watchedMs(): number;
}

export function createPrerollCap(clock: { now(): number }, windowMs = PREROLL_CAP_WATCH_MS): PrerollCap {
  // The first of a run is always allowed.
  let earlierMs = Number.POSITIVE_INFINITY;
  let since: number | undefined;

  const watchedMs = () => earlierMs + (since === undefined ? 0 : clock.now() - since);

  return {
    allows: (autoplayed) => !autoplayed || watchedMs() >= windowMs,
    played() {
      earlierMs = 0;
      if (since !== undefined) since = clock.now();
    },
    watching(on) {
      if (on === (since !== undefined)) return;
      earlierMs = watchedMs();
      since = on ? clock.now() : undefined;
    },
    watchedMs,
  };
}
