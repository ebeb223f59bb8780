import { StackActions, usePreventRemove } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { isTV } from "../../platform/device";
import { createTimers } from "../../platform/timers";
import {
  lockLandscape,
  onWindowPortrait,
  restoreAfterPlayer,
  windowIsPortrait,
} from "../../platform/window/window-orientation";
import { createLandscapeLock } from "./landscape-lock";
import { createPortraitExit } from "./portrait-exit";

/** Whether an action only puts the next episode in this player's place. */
export const isNextEpisode = ({ type, payload }: { type: string; payload?: object }): boolean =>
  type === "REPLACE" && payload !== undefined && "name" in payload && payload.name === "Player";

/** Turns the window with the player, and returns how to close it. `status` is the screen's. */
export function usePlayerExit(status: string): () => void {
  const navigation = useGateNavigation();
  const [lock] = useState(() => createLandscapeLock(lockLandscape, restoreAfterPlayer));
  const [exit] = useState(() =>
    createPortraitExit({ isPortrait: windowIsPortrait, onPortrait: onWindowPortrait }, createTimers()),
  );

  useEffect(() => lock.onLoad(status), [lock, status]);
  useEffect(() => navigation.addListener("blur", lock.onLeave), [navigation, lock]);
  useEffect(
    () => () => {
      exit.cancel();
      lock.onLeave();
    },
    [exit, lock],
  );

  usePreventRemove(!isTV(), ({ data: { action } }) => {
    if (!exit.waiting() && isNextEpisode(action)) {
      lock.handOver();
      navigation.dispatch(action);
      return;
    }
    lock.onLeave();
    exit.hold(() => navigation.dispatch(action));
  });

  return () => {
    if (navigation.canGoBack()) {
      navigation.goBack();
      return;
    }
    lock.onLeave();
    // Home takes the player's place: under another screen, it would play on.
    exit.hold(() => navigation.dispatch(StackActions.replace("Tabs", { screen: "Home" })));
  };
}
