import { useEffect, useRef, useState } from "react";
import type { View } from "react-native";
import { requestFocusUntil } from "../../../tv/focus-request";
import { useStepNavigation } from "../step-navigation";

export const SIGNIN_REFOCUS_MS: readonly number[] = [0, 80, 300, 600, 1000];

/** A control that focus is to be given to, and whether it has it. */
const createSpot = () => {
  const spot = {
    view: { current: null as View | null },
    hasFocus: false,
    handlers: {
      onFocus() {
        spot.hasFocus = true;
      },
      onBlur() {
        spot.hasFocus = false;
      },
    },
  };
  return spot;
};

/** Gives focus to the identifier whenever the screen is on top again, or to the button that led away from it. */
export function useStartFocus() {
  const navigation = useStepNavigation();
  const [{ identifier, privacy }] = useState(() => ({ identifier: createSpot(), privacy: createSpot() }));
  const leftForPrivacy = useRef(false);

  useEffect(() => {
    let cancel = () => {};
    const unsubscribe = navigation.addListener("focus", () => {
      cancel();
      const spot = leftForPrivacy.current ? privacy : identifier;
      leftForPrivacy.current = false;
      cancel = requestFocusUntil(spot.view, () => spot.hasFocus, SIGNIN_REFOCUS_MS);
    });
    return () => {
      cancel();
      unsubscribe();
    };
  }, [navigation, identifier, privacy]);

  return {
    identifier,
    privacy,
    openPrivacy() {
      leftForPrivacy.current = true;
      navigation.navigate("Privacy");
    },
  };
}
