import { useSyncExternalStore } from "react";
import { createListeners } from "vyx-common/models/ports";
import { createStartupTracker, type StartupTracker } from "vyx-common/models/startup";
import { type ProcessClock, processClock } from "../platform/process-start";

/** How the start of the content runtime ended; all times in whole ms. */
export interface ContentStartupRecord {
  outcome: string;
  /** How long the start waited for the content check. */
  waitedMs: number;
  /** From the native process start to the end of the content start. */
  doneAfterMs: number;
  /** From the native process start to `APP_START`. */
  nativeMs: number;
}

const OLDEST_NATIVE_START_MS = 60_000;

const tracker = createStartupTracker({ now: Date.now });
const contentListeners = createListeners();
let contentRecord: ContentStartupRecord | undefined;

/** The milestones of this process. */
export const startupTracker: StartupTracker = {
  ...tracker,
  subscribe(listener) {
    const unsubscribes = [tracker.subscribe(listener), contentListeners.add(listener)];
    return () => {
      for (const unsubscribe of unsubscribes) unsubscribe();
    };
  },
};

export const APP_START = startupTracker.appStart;

export const {
  markFirstRender,
  sinceFirstRenderMs,
  markLaunchMount,
  launchMountAfterMs,
  markReady,
  readySteps,
  markInteractive,
  interactiveAfterRenderMs,
  interactiveAfterMs,
  isLaunchDone,
  markFontsDone,
  isFontsDone,
  subscribe: onStartupChange,
} = startupTracker;

/** When the native process began, in wall-clock ms; `APP_START` where the platform reports no plausible time. */
export function nativeStartAt(performance: ProcessClock = processClock(), now = Date.now()): number {
  try {
    const startTime = performance.rnStartupTiming?.startTime;
    if (!startTime || !(startTime > 0)) return APP_START;
    const at = now - (performance.now() - startTime);
    return at <= APP_START && at >= APP_START - OLDEST_NATIVE_START_MS ? Math.round(at) : APP_START;
  } catch {
    return APP_START;
  }
}

export function markContentStartup(record: ContentStartupRecord): void {
  if (contentRecord) return;
  contentRecord = record;
  contentListeners.emit();
}

export const contentStartupRecord = (): ContentStartupRecord | undefined => contentRecord;

export function resetContentStartup(): void {
  contentRecord = undefined;
}

export const useLaunchDone = (): boolean => useSyncExternalStore(onStartupChange, isLaunchDone);
export const useFontsDone = (): boolean => useSyncExternalStore(onStartupChange, isFontsDone);
