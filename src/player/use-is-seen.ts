import { useIsFocused } from "@react-navigation/native";
import { useEffect, useState } from "react";
import type { LifecycleState } from "vyx-common/models/ports";
import { createLifecycle } from "../platform/lifecycle";

/** Whether the viewer can see this screen. */
export function useIsSeen(): boolean {
  const isOnTop = useIsFocused();
  const [appState, setAppState] = useState<LifecycleState>("active");
  useEffect(() => createLifecycle().subscribe(setAppState), []);
  return isOnTop && appState === "active";
}
