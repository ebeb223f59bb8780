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
