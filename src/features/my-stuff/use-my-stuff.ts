import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useState, useSyncExternalStore } from "react";
import { onProgressSaved } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { localFirst } from "../../app/local-first/local-first";
import { timers } from "../../platform/timers";
import { createMyStuffStore, type MyStuffState, type MyStuffStore } from "./my-stuff-store";

/** Reloads the viewer's rows whenever they come to the screen. */
export function useMyStuff(): [MyStuffState, MyStuffStore] {
  const [store] = useState(() =>
    createMyStuffStore({ api: apiClient, marks: localFirst(), timers, onProgressSaved }),
  );
  const state = useSyncExternalStore(store.subscribe, store.state);
  useEffect(() => store.open(), [store]);
  useFocusEffect(useCallback(() => store.load(), [store]));
  return [state, store];
}
