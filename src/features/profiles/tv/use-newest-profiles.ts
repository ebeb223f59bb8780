import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";
import { isInForeground } from "../../../app/freshness";
import { useSessionState } from "../../../app/session/session-provider";
import { timers } from "../../../platform/timers";

const REREAD_MS = 10_000;

/** Viewers add profiles on their phone, where typing is easier, and come back to the television. */
export function useNewestProfiles(isShown = true) {
  const { refresh } = useSessionState();
  useFocusEffect(
    useCallback(
      () =>
        timers.every(REREAD_MS, () => {
          if (isShown && isInForeground()) void refresh({ polled: true });
        }),
      [isShown, refresh],
    ),
  );
}
