/** A seek has arrived within this of its target. */
const BUSY_LANDED_SEC = 1;
/** Playback goes on once the position has moved by more than this after the arrival. */
const BUSY_RESUMED_SEC = 0.2;
/** How far playback may have got before its going on is noticed. */
const BUSY_RESUME_REACH_SEC = 3;

/** How far a key or a button seeks. */
export const SKIP_SEC = 10;

export interface BusySeek {
  to: number;
  /** Where the chain of seeks began, and the targets that gave way to later ones. */
  behind: readonly number[];
  from?: number;
  live?: true;
  /** The position at which it arrived. */
  landed?: number;
}

/** Requested against actual engine state. Positions are seconds, all on the same clock. */
export interface BusyState {
  /** Playback is to run. */
  want: boolean;
  /** The engine says that it plays. */
  engine: boolean;
  at?: number;
  seek?: BusySeek;
}

export type BusyEvent =
  | { type: "want"; play: boolean }
  | { type: "playing"; playing: boolean }
  | { type: "seek"; to: number; live?: boolean }
  /** The seek goes elsewhere first. */
  | { type: "retarget"; to: number }
  | { type: "time"; position: number }
  /** The engine stopped by itself. */
  | { type: "interrupted" }
  /** The seek needn't be waited for. */
  | { type: "settle" };

export const BUSY_IDLE: BusyState = { want: false, engine: false };

function withoutSeek({ seek: _, ...state }: BusyState): BusyState {
  return state;
}

const withoutLanded = (state: BusyState) => (state.seek?.landed === undefined ? state : withoutSeek(state));

function enginePlays(state: BusyState): BusyState {
  const { seek } = state;
  const isOver = seek !== undefined && (seek.landed !== undefined || seek.live === true);
  return { ...(isOver ? withoutSeek(state) : state), engine: true };
}

function startSeek(state: BusyState, to: number, live = false): BusyState {
  const { seek: previous, at } = state;
  const isChained = previous !== undefined && previous.landed === undefined;
  const from = isChained ? previous.from : at;
  const behind = isChained ? [...previous.behind, previous.to] : at === undefined ? [] : [at];
  return { ...state, seek: { to, behind, ...(from !== undefined && { from }), ...(live && { live }) } };
}

function timeReported(state: BusyState, position: number): BusyState {
  const now = { ...state, at: position };
  const { seek } = now;
  if (!seek) return now;
  const { to, behind, landed } = seek;
  // Beyond this lies where the viewer came from, so a report from there says nothing of an arrival.
  const reach = Math.min(...behind.filter((sec) => sec > to).map((sec) => sec - BUSY_LANDED_SEC));
  if (landed !== undefined) {
    const hasMoved = now.engine && position > landed + BUSY_RESUMED_SEC;
    const isWithinReach = position < reach || position <= landed + BUSY_RESUME_REACH_SEC;
    return hasMoved && isWithinReach ? withoutSeek(now) : now;
  }
  const hasArrived = Math.abs(position - to) < BUSY_LANDED_SEC || (position > to && position < reach);
  if (!hasArrived) return now;
  if (!now.want || (now.engine && position > to + BUSY_LANDED_SEC)) return withoutSeek(now);
  return { ...now, seek: { ...seek, landed: position } };
}

export function busyStep(state: BusyState, event: BusyEvent): BusyState {
  switch (event.type) {
    case "want":
      if (!event.play) return { ...withoutLanded(state), want: false };
      return state.want ? state : { ...state, want: true };
    case "playing":
      return event.playing ? enginePlays(state) : { ...state, engine: false };
    case "interrupted":
      return { ...withoutLanded(state), want: false, engine: false };
    case "seek":
      return startSeek(state, event.to, event.live);
    case "retarget": {
      if (!state.seek) return state;
      const { landed: _, ...seek } = state.seek;
      return { ...state, seek: { ...seek, to: event.to } };
    }
    case "settle":
      return withoutSeek(state);
    case "time":
      return timeReported(state, event.position);
  }
}

/** The viewer waits: playback is wanted, and a seek is on its way or the engine doesn't play. */
export const isBusy = ({ want, engine, seek }: BusyState): boolean => want && (seek !== undefined || !engine);
/** Playback isn't to run. The engine may take a moment to stop. */
export const isPaused = ({ want }: BusyState): boolean => !want;
export const canSeek = (state: BusyState): boolean => !isBusy(state);
export const showsPause = (state: BusyState): boolean => state.engine && !isBusy(state);

/** The position to show while a seek is on its way. */
export const heldAt = ({ seek }: BusyState): number | undefined => seek?.to;

const underWay = ({ seek }: BusyState) => (seek?.landed === undefined ? seek : undefined);
export const pendingTarget = (state: BusyState): number | undefined => underWay(state)?.to;
export const seekOrigin = (state: BusyState): number | undefined => underWay(state)?.from;

/** A whole second within the title, short of its very end. */
export function clampSeek(sec: number, durationSec: number): number {
  const hasEnd = Number.isFinite(durationSec) && durationSec > 0;
  return Math.round(
    Math.min(hasEnd ? Math.max(0, durationSec - 1) : Number.POSITIVE_INFINITY, Math.max(0, sec)),
  );
}
