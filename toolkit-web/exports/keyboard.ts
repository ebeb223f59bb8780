import type { KeyboardEvent, KeyboardEventName } from "react-native";
import { createListeners } from "vyx-common/models/ports";

const listeners = createListeners<[name: KeyboardEventName, event: KeyboardEvent]>();

let isShown = false;

function announce(names: KeyboardEventName[]) {
  const endCoordinates = { screenX: 0, screenY: innerHeight, width: innerWidth, height: 0 };
  const event: KeyboardEvent = { duration: 0, easing: "keyboard", endCoordinates };
  for (const name of names) listeners.emit(name, event);
}

export function setKeyboardShown(shown: boolean) {
  if (shown === isShown) return;
  isShown = shown;
  announce(shown ? ["keyboardWillShow", "keyboardDidShow"] : ["keyboardWillHide", "keyboardDidHide"]);
}

const Keyboard = {
  addListener: (name: KeyboardEventName, listener: (event: KeyboardEvent) => void) => ({
    remove: listeners.add((emitted, event) => {
      if (emitted === name) listener(event);
    }),
  }),
  removeAllListeners: () => {},
  isVisible: () => isShown,
  metrics: () => undefined,
  scheduleLayoutAnimation: () => {},
  dismiss() {
    if (isShown && document.activeElement instanceof HTMLElement) document.activeElement.blur();
  },
};

export default Keyboard;
