import { clampSeek } from "vyx-common/models/playback";
import {
  type ControlStep,
  type ControlsState,
  controlsBusy,
  createTimedState,
  type RemoteAction,
  seekBase,
  seekStep,
  type TimerHost,
} from "vyx-common/tv";

export const SEEK_BAR_STEP_SEC = 10;
/** Presses in one direction that follow each other this closely, in ms, belong to one run. */
export const SEEK_BAR_HOLD_MS = 600;
export const SEEK_BAR_IDLE_MS = 4000;

/** The longer a run, the wider its steps. `from` counts its presses. */
export const SEEK_BAR_STEPS: readonly { from: number; sec: number }[] = [
  { from: 1, sec: SEEK_BAR_STEP_SEC },
  { from: 4, sec: 30 },
  { from: 9, sec: 60 },
  { from: 17, sec: 120 },
];

/** Where the viewer looks for a place to go to. Times are in ms. */
export interface SeekBarState {
  /** Seconds of content; null while nothing is sought. */
  preview: number | null;
  hold: { dir: 1 | -1; count: number; at: number } | null;
  /** When a key last touched the bar. */
  lastAt: number;
}

export const initialSeekBar = (): SeekBarState => ({ preview: null, hold: null, lastAt: 0 });

export const stepFor = (count: number): number =>
  SEEK_BAR_STEPS.findLast(({ from }) => from <= count)?.sec ?? SEEK_BAR_STEP_SEC;

export const barBlur = (bar: SeekBarState): SeekBarState =>
  bar.preview === null && bar.hold === null ? bar : { ...bar, preview: null, hold: null };

export const idleDelay = ({ preview, lastAt }: SeekBarState, now: number): number | null =>
  preview === null ? null : Math.max(0, lastAt + SEEK_BAR_IDLE_MS - now);

export const barTick = (bar: SeekBarState, now: number): SeekBarState =>
  idleDelay(bar, now) === 0 ? barBlur(bar) : bar;

export const barLocked = (controls: ControlsState): boolean =>
  controls.phase !== "ready" || controlsBusy(controls);

/** Where the thumb is. */
export const shownAt = ({ preview }: SeekBarState, { position }: ControlsState): number =>
  preview ?? position;

/** Left is back in time in every language. */
const DIRECTIONS: Partial<Record<RemoteAction, 1 | -1>> = {
  focusRight: 1,
  seekForward: 1,
  focusLeft: -1,
  seekBackward: -1,
};

interface BarKey {
  bar: SeekBarState;
  consumed: boolean;
}

function otherKey(bar: SeekBarState, action: RemoteAction, now: number): BarKey {
  if (action === "focusUp" || action === "focusDown") return { bar: barBlur(bar), consumed: false };
  if (action !== "back") return { bar: { ...bar, lastAt: now }, consumed: false };
  return bar.preview === null
    ? { bar, consumed: false }
    : { bar: { ...barBlur(bar), lastAt: now }, consumed: true };
}

/** A key while the scrubber has focus. */
export function barKey(
  bar: SeekBarState,
  controls: ControlsState,
  action: RemoteAction,
  now: number,
): BarKey {
  const dir = DIRECTIONS[action];
  if (!dir) return otherKey(bar, action, now);
  if (barLocked(controls)) return { bar, consumed: true };
  const { hold, preview } = bar;
  const goesOn = hold?.dir === dir && now - hold.at <= SEEK_BAR_HOLD_MS;
  const count = goesOn ? hold.count + 1 : 1;
  const fromSec = preview ?? seekBase(controls, now);
  return {
    bar: {
      preview: clampSeek(fromSec + dir * stepFor(count), controls.duration),
      hold: { dir, count, at: now },
      lastAt: now,
    },
    consumed: true,
  };
}

/** The scrubber was pressed: the place that was found is gone to. */
export function barSelect(
  bar: SeekBarState,
  controls: ControlsState,
  now: number,
): { bar: SeekBarState; step: ControlStep | null } {
  if (bar.preview === null || barLocked(controls)) return { bar, step: null };
  const to = clampSeek(bar.preview, controls.duration);
  return { bar: { ...barBlur(bar), lastAt: now }, step: seekStep(controls, to, now) };
}

/** Where a key leads from the scrubber or to it; null elsewhere. `below` is the control under the scrubber. */
export function barMove(focus: string, action: RemoteAction, below = "playPause"): string | null {
  if (focus === "scrubber") return action === "focusDown" ? below : null;
  return action === "focusUp" ? "scrubber" : null;
}

export interface SeekBarController {
  state(): SeekBarState;
  /** True when the key is used up. */
  key(action: RemoteAction, controls: ControlsState): boolean;
  select(controls: ControlsState): ControlStep | null;
  blur(): void;
  dispose(): void;
}

export function createSeekBar(timers: TimerHost, onChange: (state: SeekBarState) => void): SeekBarController {
  const times = { delay: idleDelay, tick: barTick };
  const { state, set, isDisposed, dispose } = createTimedState(initialSeekBar(), times, timers, onChange);
  return {
    state,
    key(action, controls) {
      if (isDisposed()) return false;
      const next = barKey(state(), controls, action, timers.now());
      set(next.bar);
      return next.consumed;
    },
    select(controls) {
      if (isDisposed()) return null;
      const next = barSelect(state(), controls, timers.now());
      set(next.bar);
      return next.step;
    },
    blur: () => set(barBlur(state())),
    dispose,
  };
}
