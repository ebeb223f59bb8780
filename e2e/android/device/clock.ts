import { setDate } from "../../date";

interface Timer {
  at: number;
  everyMs?: number;
  run(): void;
}

/** The device's time, which passes only while a scenario lets it. */
export function createClock(startedAtMs: number, idle: () => Promise<void>, run: (task: () => void) => void) {
  const timers = new Map<number, Timer>();
  let now = startedAtMs;
  let lastId = 0;

  function add(timer: Timer): number {
    lastId += 1;
    timers.set(lastId, timer);
    return lastId;
  }

  function nextDue(until: number): [id: number, timer: Timer] | undefined {
    let next: [number, Timer] | undefined;
    for (const entry of timers) {
      if (entry[1].at <= until && (!next || entry[1].at < next[1].at)) next = entry;
    }
    return next;
  }

  const clock = {
    now: () => now,
    sinceStart: () => now - startedAtMs,
    after: (ms: number, task: () => void) => add({ at: now + Math.max(0, Number(ms) || 0), run: task }),
    every(ms: number, task: () => void) {
      const everyMs = Math.max(1, Number(ms) || 0);
      return add({ at: now + everyMs, everyMs, run: task });
    },
    cancel: (id: number | undefined) => id !== undefined && timers.delete(id),
    /** Resolves with `value` a moment later, as calls that leave the JS thread do. */
    soon: <Value>(value: Value) => new Promise<Value>((resolve) => clock.after(0, () => resolve(value))),
    async pass(ms: number) {
      const until = now + ms;
      for (;;) {
        await idle();
        const due = nextDue(until);
        if (!due) break;
        const [id, timer] = due;
        now = Math.max(now, timer.at);
        if (timer.everyMs) timer.at = now + timer.everyMs;
        else timers.delete(id);
        run(timer.run);
      }
      now = until;
    },
  };
  return clock;
}

export type Clock = ReturnType<typeof createClock>;

/** Puts the device's time in place of the engine's own. */
export function installClock(clock: Clock) {
  type Task = (...args: unknown[]) => void;
  const cancel = (id?: number) => void clock.cancel(id);
  setDate(clock.now);
  Object.assign(globalThis, {
    setTimeout: (task: Task, ms: number, ...args: unknown[]) => clock.after(ms, () => task(...args)),
    setInterval: (task: Task, ms: number, ...args: unknown[]) => clock.every(ms, () => task(...args)),
    requestAnimationFrame: (task: Task) => clock.after(16, () => task(clock.sinceStart())),
    clearTimeout: cancel,
    clearInterval: cancel,
    cancelAnimationFrame: cancel,
    nativePerformanceNow: clock.sinceStart,
  });
}
