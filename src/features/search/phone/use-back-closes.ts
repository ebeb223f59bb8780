import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";
import { BackHandler } from "react-native";

/** The system's Back closes what is open on the page before it leads away. */
export function useBackCloses(isOpen: boolean, close: () => void): void {
  useFocusEffect(
    useCallback(() => {
      if (!isOpen) return;
      const back = BackHandler.addEventListener("hardwareBackPress", () => {
        close();
        return true;
      });
      return () => back.remove();
    }, [isOpen, close]),
  );
}
