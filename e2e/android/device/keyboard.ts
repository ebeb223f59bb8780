import type { EmitNativeEvent } from "./native-events";
import type { ViewNode } from "./view-tree";

const HEIGHT = 300;

/**
 * The on-screen keyboard of a phone, as `ReactRootView` reports it. It lies over the window: one that is drawn edge to
 * edge doesn't shrink for it.
 */
export function createKeyboard(emit: EmitNativeEvent, window: { width: number; height: number }) {
  let isOpen = false;

  return {
    height: HEIGHT,
    /** Opens for a text field, and closes when another view or none has focus. */
    follow(focused: ViewNode | undefined) {
      const isWanted = focused?.type === "AndroidTextInput";
      if (isWanted === isOpen) return;
      isOpen = isWanted;
      const height = isOpen ? HEIGHT : 0;
      emit(isOpen ? "keyboardDidShow" : "keyboardDidHide", {
        endCoordinates: { screenX: 0, screenY: window.height - height, width: window.width, height },
        easing: "keyboard",
        duration: 0,
      });
    },
  };
}
