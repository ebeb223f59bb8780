import type { Unsubscribe } from "vyx-common/models/ports";
import { steadyTimers } from "../../../platform/timers";
import { FOCUS_RETRY_MS, requestFocus } from "../../../tv/focus-request";
import type { FocusView } from "../../../tv/focus-target";

export const PANEL_FOCUS_MS = FOCUS_RETRY_MS;
/** The focus engine has moved focus by then, if it does. */
export const ROW_MOVE_MS = 150;
/**
 * The engine moves focus on key down, and the press is reported on key up: this much later at most, since a longer one
 * counts as held.
 */
export const ENGINE_MOVE_MS = 500;

type SetControl = (control: FocusView | null) => void;

/** Keeps focus among the controls of a panel, whatever the screen behind it requests. */
export interface FocusKeeper<Key extends string> {
  /** Records the control that it is attached to. The same function for the same key. */
  ref(key: Key): SetControl;
  /** A control has taken or lost focus. */
  took(key: Key): void;
  lost(key: Key): void;
  /** Gives focus to a key whose control may still have to appear. */
  show(key: Key): void;
  reclaim(): void;
  stop(): void;
  current(): Key | null;
  /** Where focus was when the key of the present press went down. */
  pressedFrom(): Key | null;
  /** Moves focus along a row, unless the engine does. */
  along(from: Key, to: Key): void;
}

export function createFocusKeeper<Key extends string>(
  initial: Key,
  now = steadyTimers.now,
): FocusKeeper<Key> {
  const controls = new Map<Key, FocusView | null>();
  const setters = new Map<Key, SetControl>();
  let remembered = initial;
  let holder: Key | null = null;
  let taker: Key | null = null;
  let takerBefore: Key | null = null;
  let takenAt = Number.NEGATIVE_INFINITY;
  let requested: Key | null = null;
  let retries: Unsubscribe[] = [];
  let cancelMove: Unsubscribe | undefined;

  function request(key: Key) {
    requested = key;
    requestFocus(controls.get(key));
  }

  function reclaim() {
    if (holder === null) request(remembered);
  }

  function stopRetries() {
    for (const cancel of retries) cancel();
    retries = [];
  }

  function retry(scheduleMs: readonly number[]) {
    stopRetries();
    retries = scheduleMs.map((ms) => steadyTimers.after(ms, reclaim));
  }

  const engineHasJustMoved = () => now() - takenAt <= ENGINE_MOVE_MS;

  return {
    ref(key) {
      const setter = setters.get(key) ?? ((control) => void controls.set(key, control));
      setters.set(key, setter);
      return setter;
    },
    took(key) {
      if (key !== taker) {
        takerBefore = taker;
        taker = key;
        takenAt = key === requested ? Number.NEGATIVE_INFINITY : now();
      }
      if (key === requested) requested = null;
      holder = key;
      remembered = key;
    },
    lost(key) {
      // A control may report that it lost focus after the next one has it.
      if (key !== holder) return;
      holder = null;
      retry(PANEL_FOCUS_MS.slice(1));
    },
    show(key) {
      holder = null;
      remembered = key;
      retry(PANEL_FOCUS_MS);
    },
    reclaim,
    stop() {
      stopRetries();
      cancelMove?.();
    },
    current: () => holder,
    pressedFrom: () => (holder && takerBefore && engineHasJustMoved() ? takerBefore : holder),
    along(from, to) {
      cancelMove?.();
      cancelMove = steadyTimers.after(ROW_MOVE_MS, () => {
        if (holder === from) request(to);
      });
    },
  };
}
