import {
  initialOverlay,
  type Overlay,
  type OverlayState,
  overlayFocus,
  overlayHold,
  overlayKey,
  overlayTimes,
} from "../../tv/player-overlay";
import { createTimedState, type TimerHost } from "../../tv/player-timed-state";

export function createOverlay(timers: TimerHost, onChange: (state: OverlayState) => void): Overlay {
  const overlay = createTimedState(initialOverlay(), overlayTimes, timers, onChange);
  return {
    state: overlay.state,
    key(action, skipFocus) {
      if (overlay.isDisposed()) return action;
      const next = overlayKey(overlay.state(), action, timers.now(), skipFocus);
      overlay.set(next.state);
      return next.action;
    },
    hold: (held) => overlay.set(overlayHold(overlay.state(), held, timers.now())),
    focused: (focus) => overlay.set(overlayFocus(overlay.state(), focus, timers.now())),
    dispose: overlay.dispose,
  };
}
