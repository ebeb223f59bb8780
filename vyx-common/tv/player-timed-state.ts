import type { Timers, Unsubscribe } from "../models/ports";

/** A clock and timers that fire once. */
export interface TimerHost {
  now(): number;
  setTimer(fn: () => void, ms: number): unknown;
  clearTimer(timer: unknown): void;
}

export const timerHost = (timers: Pick<Timers, "now" | "after">): TimerHost => ({
  now: () => timers.now(),
  setTimer: (fn, ms) => timers.after(ms, fn),
  clearTimer: (cancel) => (cancel as Unsubscribe)(),
});

interface Times<State> {
  /** How long until time alone may change the state, in ms. */
  delay(state: State, now: number): number | null;
  tick(state: State, now: number): State;
}

/** A record that changes by itself after a while. */
export function createTimedState<State>(
  initial: State,
  { delay, tick }: Times<State>,
  timers: TimerHost,
  onChange: (state: State) => void,
) {
  let state = initial;
  let isDisposed = false;
  let timer: unknown;

  function clear() {
    if (timer !== undefined) timers.clearTimer(timer);
    timer = undefined;
  }

  function set(next: State) {
    if (isDisposed) return;
    const hasChanged = next !== state;
    state = next;
    clear();
    const ms = delay(state, timers.now());
    // A timer may fire a little early, and then it is set once more.
    if (ms !== null) timer = timers.setTimer(() => set(tick(state, timers.now())), ms);
    if (hasChanged) onChange(state);
  }

  return {
    state: () => state,
    set,
    isDisposed: () => isDisposed,
    dispose() {
      isDisposed = true;
      clear();
    },
  };
}
