import type { Timers, Unsubscribe } from "../models/ports";

interface Times<State> {
  /** How long until time alone may change the state, in ms. */
  delay(state: State, now: number): number | null;
  tick(state: State, now: number): State;
}

/** A record that changes by itself after a while. */
export function createTimedState<State>(
  initial: State,
  { delay, tick }: Times<State>,
  timers: Pick<Timers, "now" | "after">,
  onChange: (state: State) => void,
) {
  let state = initial;
  let isDisposed = false;
  let cancel: Unsubscribe | undefined;

  function set(next: State) {
    if (isDisposed) return;
    const hasChanged = next !== state;
    state = next;
    cancel?.();
    const ms = delay(state, timers.now());
    // A timer may fire a little early, and then it is set once more.
    cancel = ms === null ? undefined : timers.after(ms, () => set(tick(state, timers.now())));
    if (hasChanged) onChange(state);
  }

  return {
    state: () => state,
    set,
    isDisposed: () => isDisposed,
    dispose() {
      isDisposed = true;
      cancel?.();
    },
  };
}
