import { createListeners, type Timers, type Unsubscribe } from "../ports";

/** The steps of a start, each lighting one tile of the launch screen. */
export const READY_STEPS = ["fonts", "locale", "config", "me", "screen", "player"] as const;
export const HOLDING_STEPS = ["fonts", "locale"] as const;

/** The milestones of one start. Each keeps its first mark. */
export interface StartupTracker {
  /** When the process began, in wall-clock ms. */
  readonly appStart: number;
  markFirstRender(): void;
  /** 0 before the first render. */
  sinceFirstRenderMs(): number;
  markLaunchMount(): void;
  launchMountAfterMs(): number | undefined;
  markReady(step: string): void;
  readySteps(): ReadonlySet<string>;
  /** Returns how long after the start the application became interactive. */
  markInteractive(): number;
  interactiveAfterRenderMs(): number | undefined;
  interactiveAfterMs(): number | undefined;
  isLaunchDone(): boolean;
  markFontsDone(): void;
  isFontsDone(): boolean;
  subscribe(listener: () => void): Unsubscribe;
}

export function createStartupTracker(clock: Pick<Timers, "now">): StartupTracker {
  const appStart = clock.now();
  const steps = new Set<string>();
  const listeners = createListeners();
  let firstRenderAt: number | undefined;
  let launchMountAfter: number | undefined;
  let interactiveAfter: number | undefined;
  let interactiveAfterRender: number | undefined;
  let fontsDone = false;

  const sinceFirstRenderMs = () => (firstRenderAt === undefined ? 0 : clock.now() - firstRenderAt);

  return {
    appStart,
    markFirstRender() {
      firstRenderAt ??= clock.now();
    },
    sinceFirstRenderMs,
    markLaunchMount() {
      launchMountAfter ??= clock.now() - appStart;
    },
    launchMountAfterMs: () => launchMountAfter,
    markReady(step) {
      if (steps.has(step)) return;
      steps.add(step);
      listeners.emit();
    },
    readySteps: () => steps,
    markInteractive() {
      if (interactiveAfter !== undefined) return interactiveAfter;
      interactiveAfter = clock.now() - appStart;
      interactiveAfterRender = sinceFirstRenderMs();
      listeners.emit();
      return interactiveAfter;
    },
    interactiveAfterRenderMs: () => interactiveAfterRender,
    interactiveAfterMs: () => interactiveAfter,
    isLaunchDone: () => interactiveAfter !== undefined,
    markFontsDone() {
      if (fontsDone) return;
      fontsDone = true;
      listeners.emit();
    },
    isFontsDone: () => fontsDone,
    subscribe: listeners.add,
  };
}
