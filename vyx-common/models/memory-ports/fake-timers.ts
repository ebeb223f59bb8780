import type { Timers, Unsubscribe } from "../ports";

export interface FakeClock {
  now(): number;
  set(ms: number): void;
  advance(ms: number): void;
}

export function createFakeClock(startMs = 0): FakeClock {
  let time = startMs;
  return {
    now: () => time,
    set(ms) {
      time = ms;
    },
    advance(ms) {
      time += ms;
    },
  };
}

export interface FakeTimers extends Timers {
  /** How many timers wait; a repeating one counts until it is cancelled. */
  pending(): number;
  /** Moves time forward and runs what falls due on the way, each at its own time. */
  advance(ms: number): void;
}

interface Timer {
  dueMs: number;
  everyMs?: number;
  fn: () => void;
}

export function createFakeTimers(startMs = 0): FakeTimers {
  // In the order of scheduling, which decides between timers due at the same time.
  const timers = new Set<Timer>();
  let time = startMs;

  function schedule(timer: Timer): Unsubscribe {
    timers.add(timer);
    return () => {
      timers.delete(timer);
    };
  }

  function nextUntil(targetMs: number): Timer | undefined {
    let next: Timer | undefined;
    for (const timer of timers) {
      if (timer.dueMs <= targetMs && (!next || timer.dueMs < next.dueMs)) next = timer;
    }
    return next;
  }

  return {
    now: () => time,
    every(ms, fn) {
      const everyMs = Math.max(ms, 1);
      return schedule({ dueMs: time + everyMs, everyMs, fn });
    },
    after: (ms, fn) => schedule({ dueMs: time + Math.max(ms, 1), fn }),
    pending: () => timers.size,
    advance(ms) {
      const targetMs = time + ms;
      for (let timer = nextUntil(targetMs); timer; timer = nextUntil(targetMs)) {
        time = timer.dueMs;
        if (timer.everyMs) timer.dueMs += timer.everyMs;
        else timers.delete(timer);
        timer.fn();
      }
      time = targetMs;
    },
  };
}
