import { useEffect, useState, useSyncExternalStore } from "react";
import { onProgressSaved } from "vyx-common/models/playback";
import { apiClient } from "../../api/client";
import { useReading } from "../../app/freshness";
import { localFirst } from "../../app/local-first/local-first";
import { profilePolicies } from "../../app/session/profile-policies";
import { timers } from "../../platform/timers";
import { createMyStuffStore, type MyStuffState, type MyStuffStore } from "./my-stuff-store";

/** The viewer's rows, as they are now. */
export function useMyStuff(): [MyStuffState, MyStuffStore] {
  const [store] = useState(() =>
    createMyStuffStore({
      api: apiClient,
      marks: localFirst(),
      timers,
      onProgressSaved,
      onOtherRules: profilePolicies.subscribe,
    }),
  );
  const state = useSyncExternalStore(store.subscribe, store.state);
  useEffect(() => store.open(), [store]);
  useReading(store.load);
  return [state, store];
}
