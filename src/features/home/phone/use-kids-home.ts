import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useRef } from "react";
import { BackHandler } from "react-native";
import { useGateNavigation } from "../../../app/session/sign-in-gates";

/** On a child's home, Back leads to the profiles, and every return reloads the rules. */
export function useKidsHome(isKids: boolean, reloadPolicy: () => void): void {
  const { navigate } = useGateNavigation();
  const wasFocused = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (!isKids) return;
      const back = BackHandler.addEventListener("hardwareBackPress", () => {
        navigate("Profiles");
        return true;
      });
      return () => back.remove();
    }, [isKids, navigate]),
  );
  useFocusEffect(
    useCallback(() => {
      if (wasFocused.current && isKids) reloadPolicy();
      wasFocused.current = true;
    }, [isKids, reloadPolicy]),
  );
}
