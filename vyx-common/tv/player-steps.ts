import { busyStep } from "../models/playback";
import {
  type ControlsState,
  controlsBusy,
  playWanted,
  seekBase,
  seekControls,
  seekTarget,
  withoutSeekRecord,
} from "./player-controls";
import type { RemoteAction } from "./remote-action";

/** The buttons under the scrubber, in the order of their row. */
export const TRANSPORT = ["seekBack", "playPause", "seekForward", "startOver", "nextEpisode"] as const;
export type TransportId = (typeof TRANSPORT)[number];

export const transportIds = (hasNext: boolean): readonly TransportId[] =>
  TRANSPORT.filter((id) => hasNext || id !== "nextEpisode");

/** Command that a step sends to the player. */
export type ControlEffect = { kind: "seek"; to: number } | { kind: "play" | "pause" | "stop" | "next" };

export interface ControlStep {
  state: ControlsState;
  effect: ControlEffect | null;
  /** The key is used up; others are the focus engine's. */
  consumed: boolean;
}

const taken = (state: ControlsState, effect: ControlEffect | null = null): ControlStep => ({
  state,
  effect,
  consumed: true,
});
const passed = (state: ControlsState): ControlStep => ({ state, effect: null, consumed: false });

const stopped = (state: ControlsState): ControlsState => ({ ...withoutSeekRecord(state), phase: "stopped" });

const takesNothing = (state: ControlsState) => state.phase !== "ready" || controlsBusy(state);

export const seekStep = (state: ControlsState, to: number, at: number): ControlStep =>
  taken(seekControls(state, to, at), { kind: "seek", to });

function skipStep(state: ControlsState, direction: 1 | -1, at: number): ControlStep {
  if (takesNothing(state)) return taken(state);
  const to = seekTarget(state, direction, at);
  return to === Math.round(seekBase(state, at)) ? taken(state) : seekStep(state, to, at);
}

function playPauseStep(state: ControlsState): ControlStep {
  if (takesNothing(state)) return taken(state);
  const play = !state.playing;
  return taken(playWanted(state, play), { kind: play ? "play" : "pause" });
}

const PLAYER_KEYS: ReadonlySet<RemoteAction> = new Set(["back", "playPause", "seekForward", "seekBackward"]);

/** Handles a key of the remote control. `at` is the time in ms. */
export function remoteStep(state: ControlsState, action: RemoteAction, at: number): ControlStep {
  if (!PLAYER_KEYS.has(action)) return passed(state);
  if (state.phase === "stopped") return taken(state);
  if (action === "back") return taken(stopped(state), { kind: "stop" });
  if (action === "playPause") return playPauseStep(state);
  return skipStep(state, action === "seekForward" ? 1 : -1, at);
}

function startOverStep(state: ControlsState, at: number): ControlStep {
  const isThere = Math.round(seekBase(state, at)) === 0;
  return takesNothing(state) || isThere ? taken(state) : seekStep(state, 0, at);
}

/** Handles a press on a button of the transport row. */
export function selectStep(state: ControlsState, id: TransportId, at: number): ControlStep {
  if (state.phase === "stopped") return taken(state);
  switch (id) {
    case "startOver":
      return startOverStep(state, at);
    case "nextEpisode":
      return state.phase === "ready" ? taken(stopped(state), { kind: "next" }) : taken(state);
    case "playPause":
      return playPauseStep(state);
    case "seekForward":
      return skipStep(state, 1, at);
    case "seekBack":
      return skipStep(state, -1, at);
  }
}

/** Playback stopped against the viewer's wish. */
export function interruptedStep(state: ControlsState): ControlStep {
  if (state.phase !== "ready" || !state.busy.want) return passed(state);
  const busy = busyStep(state.busy, { type: "interrupted" });
  return taken({ ...withoutSeekRecord(state), busy, playing: false }, { kind: "pause" });
}
