import {
  createTimedState,
  overlayFocus as focus,
  overlayHold as hold,
  initialOverlay,
  overlayKey as key,
  type Overlay,
  type OverlayKey,
  type OverlayState,
  overlayHide,
  overlayTimes,
  type RemoteAction,
  overlayShow as show,
  type TimerHost,
} from "vyx-common/tv";

/** While the viewer is on the scrubber, the overlay stays. */
const SCRUBBER = "scrubber";

export const overlayShow = (state: OverlayState, now: number) => show(state, now, SCRUBBER);
export const overlayHold = (state: OverlayState, held: boolean, now: number) =>
  hold(state, held, now, SCRUBBER);
export const overlayFocus = (state: OverlayState, control: string, now: number) =>
  focus(state, control, now, SCRUBBER);

/** Back hides the overlay, and only without one it is the player's. */
export function overlayKey(
  state: OverlayState,
  action: RemoteAction,
  now: number,
  skipFocus = false,
): OverlayKey {
  if (action !== "back") return key(state, action, now, skipFocus, SCRUBBER);
  return state.visible ? { state: overlayHide(state), action: null } : { state, action };
}

export interface OverlayController extends Overlay {
  hide(): void;
  show(): void;
}

export function createOverlay(timers: TimerHost, onChange: (state: OverlayState) => void): OverlayController {
  const { state, set, isDisposed, dispose } = createTimedState(
    initialOverlay(),
    overlayTimes,
    timers,
    onChange,
  );
  return {
    state,
    key(action, skipFocus) {
      if (isDisposed()) return action;
      const next = overlayKey(state(), action, timers.now(), skipFocus);
      set(next.state);
      return next.action;
    },
    hold: (held) => set(overlayHold(state(), held, timers.now())),
    focused: (control) => set(overlayFocus(state(), control, timers.now())),
    hide: () => set(overlayHide(state())),
    show: () => set(overlayShow(state(), timers.now())),
    dispose,
  };
}
