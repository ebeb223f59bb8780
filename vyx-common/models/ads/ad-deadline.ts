import type { Timers, Unsubscribe } from "../ports/ports";

export type AdDeadlineState = "running" | "timedOut" | "cancelled" | "started";

/** The one clock under which the ads of a break are loaded and brought on screen. It ends once. */
export interface AdDeadline {
  /** Looks at the clock as well, so that a late timer keeps nothing alive. */
  state(): AdDeadlineState;
  /** Ends requests, unless the ads started. */
  readonly signal: AbortSignal;
  /** The first ad shows; false when it is too late for that. */
  firstFrame(): boolean;
  cancel(): void;
  /** Calls at once what comes after the event. */
  onTimeout(listener: () => void): Unsubscribe;
  onCancel(listener: () => void): Unsubscribe;
  /** Starts the clock of a deferred deadline. */
  start(): void;
  started(): boolean;
}

type Ending = Exclude<AdDeadlineState, "running">;

export function createAdDeadline(
  timers: Pick<Timers, "now" | "after">,
  ms: number,
  { deferred = false }: { deferred?: boolean } = {},
): AdDeadline {
  const requests = new AbortController();
  const listeners = { timedOut: new Set<() => void>(), cancelled: new Set<() => void>() };
  let state: AdDeadlineState = "running";
  let endsAt: number | undefined;
  let stopTimer: Unsubscribe = () => {};

  function end(ending: Ending) {
    if (state !== "running") return;
    state = ending;
    stopTimer();
    const told = ending === "started" ? [] : [...listeners[ending]];
    listeners.timedOut.clear();
    listeners.cancelled.clear();
    if (ending !== "started") requests.abort();
    for (const listener of told) {
      try {
        listener();
      } catch {
        // The others are called all the same.
      }
    }
  }

  function currentState(): AdDeadlineState {
    if (endsAt !== undefined && timers.now() >= endsAt) end("timedOut");
    return state;
  }

  const on = (ending: keyof typeof listeners) => (listener: () => void) => {
    const current = currentState();
    if (current === ending) listener();
    else if (current === "running") listeners[ending].add(listener);
    return () => void listeners[ending].delete(listener);
  };

  const deadline: AdDeadline = {
    state: currentState,
    signal: requests.signal,
    firstFrame() {
      if (currentState() === "running") end("started");
      return state === "started";
    },
    cancel() {
      if (currentState() === "running") end("cancelled");
    },
    onTimeout: on("timedOut"),
    onCancel: on("cancelled"),
    start() {
      if (endsAt !== undefined || state !== "running") return;
      endsAt = timers.now() + ms;
      stopTimer = timers.after(ms, () => end("timedOut"));
    },
    started: () => endsAt !== undefined,
  };
  if (!deferred) deadline.start();
  return deadline;
}
