import {
  BUSY_IDLE,
  type BusyEvent,
  type BusyState,
  busyStep,
  clampSeek,
  heldAt,
  isBusy,
  SKIP_SEC,
  seekOrigin,
} from "../models/playback";

/** How far a seek key or a seek button goes. */
export const TV_SEEK_SEC = SKIP_SEC;
/** A press that follows the last one sooner than this goes on from where that one led. */
export const SEEK_SETTLE_MS = 1500;
const SEEK_REACHED_SEC = 1.5;

/** The controls of the TV player for one title. Positions are seconds of content. */
export interface ControlsState {
  /** Nothing follows "stopped": the viewer left, or went on to the next episode. */
  phase: "loading" | "ready" | "stopped";
  /** The engine says that it plays. */
  playing: boolean;
  /** The position to show. */
  position: number;
  /** NaN until known. */
  duration: number;
  busy: BusyState;
  /** The viewer's last seek, and its time in ms. */
  seek?: { to: number; at: number };
}

export const initialControls = (): ControlsState => ({
  phase: "loading",
  playing: false,
  position: 0,
  duration: Number.NaN,
  busy: BUSY_IDLE,
});

export const controlsBusy = ({ phase, busy }: ControlsState): boolean => phase === "ready" && isBusy(busy);
export const controlsShowPause = (controls: ControlsState): boolean =>
  controls.playing && !controlsBusy(controls);

const withBusy = (controls: ControlsState, event: BusyEvent): ControlsState => ({
  ...controls,
  busy: busyStep(controls.busy, event),
});

export function withoutSeekRecord({ seek: _, ...controls }: ControlsState): ControlsState {
  return controls;
}

/** The stream is loaded and about to play. */
export const controlsReady = (controls: ControlsState, position = 0, duration = Number.NaN): ControlsState =>
  controls.phase === "stopped"
    ? controls
    : { ...withBusy(controls, { type: "want", play: true }), phase: "ready", position, duration };

export const playWanted = (controls: ControlsState, play: boolean): ControlsState =>
  withBusy(controls, { type: "want", play });

/** Where a seek counts from: quick presses add up. */
export const seekBase = ({ seek, position }: ControlsState, at: number): number =>
  seek && at - seek.at < SEEK_SETTLE_MS ? seek.to : position;

export const seekTarget = (controls: ControlsState, direction: 1 | -1, at: number): number =>
  clampSeek(seekBase(controls, at) + direction * TV_SEEK_SEC, controls.duration);

export const seekControls = (controls: ControlsState, to: number, at: number): ControlsState => ({
  ...withBusy(controls, { type: "seek", to }),
  position: to,
  seek: { to, at },
});

/** The seek needn't be waited for. */
export const seekSettled = (controls: ControlsState): ControlsState =>
  controls.busy.seek ? withBusy(controls, { type: "settle" }) : controls;

/** The seek leads elsewhere first; what the viewer asked for stays on record. */
export const seekRetargeted = (controls: ControlsState, to: number): ControlsState =>
  controls.busy.seek ? { ...withBusy(controls, { type: "retarget", to }), position: to } : controls;

export function seekFailed(controls: ControlsState): ControlsState {
  if (!controls.busy.seek) return controls;
  const position = seekOrigin(controls.busy) ?? controls.position;
  return { ...withoutSeekRecord(withBusy(controls, { type: "settle" })), position };
}

export const enginePlaying = (controls: ControlsState, playing: boolean): ControlsState => ({
  ...withBusy(controls, { type: "playing", playing }),
  playing,
});

export function engineTime(controls: ControlsState, position: number, duration: number): ControlsState {
  const { seek } = controls;
  const isReached = seek !== undefined && Math.abs(position - seek.to) < SEEK_REACHED_SEC;
  const next = withBusy(isReached ? withoutSeekRecord(controls) : controls, { type: "time", position });
  return { ...next, position: heldAt(next.busy) ?? position, duration };
}
