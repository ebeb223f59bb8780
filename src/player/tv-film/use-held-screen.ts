import { useNavigation } from "@react-navigation/native";
import { useEffect } from "react";

/** Keeps the screen while `holds` says so: whatever would take it away only calls `onHeld`. */
export function useHeldScreen(holds: () => boolean, onHeld: () => void): void {
  const navigation = useNavigation();
  useEffect(
    () =>
      navigation.addListener("beforeRemove", (event) => {
        if (!holds()) return;
        event.preventDefault();
        onHeld();
      }),
    [navigation, holds, onHeld],
  );
}
