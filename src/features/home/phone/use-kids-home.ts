import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";
import { BackHandler } from "react-native";
import { useGateNavigation } from "../../../app/session/sign-in-gates";

/** On a child's home, Back leads to the profiles. */
export function useKidsHome(isKids: boolean): void {
  const { navigate } = useGateNavigation();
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
}
