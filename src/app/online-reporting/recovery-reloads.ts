import { type AvailabilityModel, CAPABILITIES } from "vyx-common/models/availability";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";

/** Recoveries reload the screens at most this often. */
export const RECOVERY_RELOAD_GAP_MS = 30_000;
/** Features that come back together do so within this time, and one reload is to do for all of them. */
export const RECOVERY_SETTLES_MS = 2000;
/** What fails each time is loaded again after gaps that double, up to this one. */
export const LONGEST_RELOAD_GAP_MS = 900_000;

export interface RecoveryReloadsOptions {
  availability: AvailabilityModel;
  timers: Pick<Timers, "now" | "after">;
  /** Reloads every screen. */
  reload(): void;
}

/** Has the screens load again once what they lack can be had. */
export function createRecoveryReloads({ availability, timers, reload }: RecoveryReloadsOptions) {
  const failures = createListeners();
  // Whether a request has failed, and whether a feature is back, since the screens were last reloaded.
  let hasFailed = false;
  let hasReturned = false;

  const usable = () =>
    CAPABILITIES.filter((feature) => availability.featureState(feature).state === "available");

  function start(now: () => number = timers.now): Unsubscribe {
    let before = usable();
    let reloadedAt = Number.NEGATIVE_INFINITY;
    let gapMs = RECOVERY_RELOAD_GAP_MS;
    let cancelLook: Unsubscribe | undefined;
    let cancelWait: Unsubscribe | undefined;

    /** A clock that was set back makes the time since the last reload negative. */
    function hasPassed(ms: number) {
      const sinceMs = now() - reloadedAt;
      return sinceMs < 0 || sinceMs >= ms;
    }

    function reloadNow() {
      reloadedAt = now();
      reload();
      cancelWait?.();
      cancelWait = undefined;
      cancelLook?.();
      cancelLook = undefined;
      lookLater();
    }

    function reloadWhatReturned() {
      cancelWait = undefined;
      if (hasReturned && availability.connection() === "online") reloadNow();
    }

    function lookLater() {
      cancelLook ??= timers.after(RECOVERY_RELOAD_GAP_MS, look);
    }

    /** On a screen that requests nothing, no recovery would be noticed otherwise. */
    function look() {
      cancelLook = undefined;
      const isDegraded = availability.degraded();
      if (!isDegraded && !hasFailed && !hasReturned) {
        gapMs = RECOVERY_RELOAD_GAP_MS;
        return;
      }
      if (isDegraded) availability.noteTransition();
      // What fails in an outage waits for its end. What is back doesn't wait for features that stay down.
      const isDue = hasReturned || (hasFailed && !isDegraded);
      if (isDue && availability.connection() === "online" && hasPassed(gapMs)) {
        gapMs = Math.min(2 * gapMs, LONGEST_RELOAD_GAP_MS);
        reloadNow();
      }
      lookLater();
    }

    const unsubscribes = [
      availability.subscribe(() => {
        const after = usable();
        const isBack = after.some((feature) => !before.includes(feature));
        before = after;
        if (isBack) hasReturned = true;
        if (hasReturned && hasPassed(RECOVERY_RELOAD_GAP_MS)) {
          gapMs = RECOVERY_RELOAD_GAP_MS;
          if (!availability.degraded()) return reloadNow();
          cancelWait ??= timers.after(RECOVERY_SETTLES_MS, reloadWhatReturned);
        }
        if (availability.degraded()) lookLater();
      }),
      failures.add(lookLater),
    ];
    return () => {
      cancelWait?.();
      cancelLook?.();
      for (const unsubscribe of unsubscribes) unsubscribe();
    };
  }

  return {
    /** Returns a function that ends it. */
    start,
    requestFailed() {
      hasFailed = true;
      failures.emit();
    },
    /** The screens have been reloaded, for whatever reason. */
    done() {
      hasFailed = false;
      hasReturned = false;
    },
  };
}
