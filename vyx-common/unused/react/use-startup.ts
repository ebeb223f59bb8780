import { useSyncExternalStore } from "react";
import { usePorts } from "../../react/ports-provider";

/** How far the start has come, with the tracker's own operations. */
export function useStartup() {
  const { startup } = usePorts();
  const launchDone = useSyncExternalStore(startup.subscribe, startup.isLaunchDone);
  const fontsDone = useSyncExternalStore(startup.subscribe, startup.isFontsDone);
  useSyncExternalStore(startup.subscribe, () => startup.readySteps().size);
  return {
    launchDone,
    fontsDone,
    readySteps: new Set(startup.readySteps()),
    markFirstRender: startup.markFirstRender,
    markLaunchMount: startup.markLaunchMount,
    markReady: startup.markReady,
    markInteractive: startup.markInteractive,
    markFontsDone: startup.markFontsDone,
    tracker: startup,
  };
}
