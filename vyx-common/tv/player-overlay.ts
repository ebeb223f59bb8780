import { OVERLAY_HIDE_MS } from "../models/playback";
import type { RemoteAction } from "./remote-action";

export { OVERLAY_HIDE_MS };

/** Controls over the picture while the viewer uses the remote control. Times are in ms. */
export interface OverlayState {
  visible: boolean;
  /** Stays for as long as the player says. */
  held: boolean;
  hideAt: number | null;
  /** The control that had focus last. */
  focus: string;
  /** How often it has appeared. */
  shown: number;
}

export const initialOverlay = (): OverlayState => ({
  visible: true,
  held: true,
  hideAt: null,
  focus: "playPause",
  shown: 1,
});

/** `pinnedBy` names a control that keeps the overlay up while it has focus. */
const hideTime = ({ held, focus }: OverlayState, now: number, pinnedBy?: string) =>
  held || focus === pinnedBy ? null : now + OVERLAY_HIDE_MS;

const hidingAt = (state: OverlayState, hideAt: number | null): OverlayState =>
  state.hideAt === hideAt ? state : { ...state, hideAt };

export const overlayShow = (state: OverlayState, now: number, pinnedBy?: string): OverlayState =>
  state.visible
    ? state
    : { ...state, visible: true, shown: state.shown + 1, hideAt: hideTime(state, now, pinnedBy) };

export const overlayHide = (state: OverlayState): OverlayState =>
  state.visible ? { ...state, visible: false, hideAt: null } : state;

/** What a key does besides bringing the overlay back; null for keys that only move focus. */
export function wakeAction(action: RemoteAction, skipFocus = false): RemoteAction | null {
  if (action === "select") return skipFocus ? null : "playPause";
  const acts = ["playPause", "seekForward", "seekBackward", "back"].includes(action);
  return acts ? action : null;
}

export interface OverlayKey {
  state: OverlayState;
  /** The action left for the player. */
  action: RemoteAction | null;
}

/** `skipFocus`: a button for skipping an ad takes "select". */
export const overlayKey = (
  state: OverlayState,
  action: RemoteAction,
  now: number,
  skipFocus = false,
  pinnedBy?: string,
): OverlayKey =>
  state.visible
    ? { state: hidingAt(state, hideTime(state, now, pinnedBy)), action }
    : { state: overlayShow(state, now, pinnedBy), action: wakeAction(action, skipFocus) };

export function overlayHold(
  state: OverlayState,
  held: boolean,
  now: number,
  pinnedBy?: string,
): OverlayState {
  if (state.held === held) return state;
  const next = { ...state, held };
  return { ...next, hideAt: next.visible ? hideTime(next, now, pinnedBy) : null };
}

export function overlayFocus(
  state: OverlayState,
  focus: string,
  now: number,
  pinnedBy?: string,
): OverlayState {
  if (!state.visible || state.focus === focus) return state;
  const next = { ...state, focus };
  const isMoved = state.focus === pinnedBy || focus === pinnedBy || state.held;
  return isMoved ? { ...next, hideAt: hideTime(next, now, pinnedBy) } : next;
}

/** Hides the overlay once its time has come. */
export const overlayTick = (state: OverlayState, now: number): OverlayState =>
  !state.held && state.hideAt !== null && state.hideAt <= now ? overlayHide(state) : state;

export const hideDelay = ({ visible, held, hideAt }: OverlayState, now: number): number | null =>
  visible && !held && hideAt !== null ? Math.max(0, hideAt - now) : null;

export const overlayTimes = { delay: hideDelay, tick: overlayTick };

export interface Overlay {
  state(): OverlayState;
  key(action: RemoteAction, skipFocus?: boolean): RemoteAction | null;
  hold(held: boolean): void;
  focused(focus: string): void;
  dispose(): void;
}
