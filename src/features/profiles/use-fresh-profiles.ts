import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";
import { useAvailability } from "../../app/online-reporting";
import { useSessionState } from "../../app/session/session-provider";

/** Reloads the account whenever the viewer comes to the screen: its profiles may have changed elsewhere. */
export function useFreshProfiles() {
  const { available, beforeAction } = useAvailability("account");
  const { refresh } = useSessionState();
  useFocusEffect(
    useCallback(() => {
      if (beforeAction().state === "available") void refresh();
    }, [beforeAction, refresh]),
  );
  return { available, refresh };
}
