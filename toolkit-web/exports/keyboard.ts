import type { KeyboardEvent, KeyboardEventName, KeyboardMetrics } from "react-native";
import { createListeners } from "vyx-common/models/ports";

const listeners = createListeners<[name: KeyboardEventName, event: KeyboardEvent]>();

let endCoordinates: KeyboardMetrics | undefined;

/** A browser shrinks the visual viewport for its keyboard, and for a viewer who zooms in. */
function measure(): KeyboardMetrics {
  const { height, scale } = window.visualViewport ?? { height: innerHeight, scale: 1 };
  const screenY = Math.min(innerHeight, Math.round(height * scale));
  return { screenX: 0, screenY, width: innerWidth, height: innerHeight - screenY };
}

function announce(names: KeyboardEventName[]) {
  const event: KeyboardEvent = {
    duration: 0,
    easing: "keyboard",
    endCoordinates: endCoordinates ?? measure(),
  };
  for (const name of names) listeners.emit(name, event);
}

const isShown = () => endCoordinates !== undefined;

export function setKeyboardShown(shown: boolean) {
  if (shown === isShown()) return;
  endCoordinates = shown ? measure() : undefined;
  announce(shown ? ["keyboardWillShow", "keyboardDidShow"] : ["keyboardWillHide", "keyboardDidHide"]);
}

/** The browser's keyboard opens after the editing has begun. */
function noteResize() {
  const next = measure();
  if (!endCoordinates || next.screenY === endCoordinates.screenY) return;
  endCoordinates = next;
  announce(["keyboardDidShow"]);
}

export function watchKeyboard(): () => void {
  window.visualViewport?.addEventListener("resize", noteResize);
  return () => window.visualViewport?.removeEventListener("resize", noteResize);
}

const Keyboard = {
  addListener: (name: KeyboardEventName, listener: (event: KeyboardEvent) => void) => ({
    remove: listeners.add((emitted, event) => {
      if (emitted === name) listener(event);
    }),
  }),
  removeAllListeners: () => {},
  isVisible: isShown,
  metrics: () => endCoordinates,
  scheduleLayoutAnimation: () => {},
  dismiss() {
    if (isShown() && document.activeElement instanceof HTMLElement) document.activeElement.blur();
  },
};

export default Keyboard;
