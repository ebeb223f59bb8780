import type { Timers } from "vyx-common/models/ports";

export const createTimers = (): Timers => ({
  now: () => Date.now(),
  every(ms, fn) {
    const timer = setInterval(fn, ms);
    return () => clearInterval(timer);
  },
  after(ms, fn) {
    const timer = setTimeout(fn, ms);
    return () => clearTimeout(timer);
  },
});

export const timers = createTimers();

/**
 * For how long something takes: `now` counts from some moment on, also while the device's clock is being set. It stands
 * still while the device sleeps, which a channel doesn't.
 */
export const steadyTimers: Timers = { ...timers, now: () => performance.now() };
