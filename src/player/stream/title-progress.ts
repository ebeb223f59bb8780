import { streamPositionFor } from "vyx-common/models/ads";
import { createScreenGuard, type ScreenGuardOptions } from "vyx-common/models/playback";
import type { StartPlace } from "../start/start-place";
import type { StreamEngine } from "./stream-engine";

/** Reports are this coarse. */
const START_REACHED_EARLY_SEC = 1;

export interface TitleProgressOptions
  extends Pick<
    ScreenGuardOptions,
    "timers" | "source" | "markers" | "pendingTarget" | "wantPlay" | "onStalled" | "onReplay"
  > {
  stream: StreamEngine;
}

/** Guards a title's stream. Its position counts as the viewer's once playback has reached the start position. */
export function createTitleProgress({ stream, onReplay, ...options }: TitleProgressOptions) {
  const { navigator, engine } = stream;
  let startSec = 0;
  let hasStarted = false;

  function startAt(sec: number) {
    startSec = sec;
    hasStarted = false;
    navigator.start(streamPositionFor(navigator.breaks, sec));
  }

  const guard = createScreenGuard({
    ...options,
    engine,
    breaks: navigator.breaks,
    streamPos: navigator.streamSec,
    onReplay() {
      startAt(0);
      onReplay();
    },
  });

  return {
    busy: guard.busy,
    saved: guard.saved,
    close: guard.close,
    hasStarted: () => hasStarted,
    /** Goes to where the viewer begins. */
    start(sec: number, { stored }: Pick<StartPlace, "stored">) {
      startAt(sec);
      guard.started(sec, { stored });
      const streamSec = navigator.streamSec();
      if (streamSec > 0) engine()?.seek(streamSec);
    },
    /** The content's start when the stream's length has changed it. The engine is then on its way there. */
    time(streamSec: number, engineDurationSec: number): number | undefined {
      const movedSec = guard.time(streamSec, engineDurationSec);
      if (movedSec !== undefined) startAt(movedSec);
      return movedSec;
    },
    /** Playback runs where the navigator says. */
    watched() {
      hasStarted ||= navigator.contentSec() >= startSec - START_REACHED_EARLY_SEC;
    },
    /** The viewer wants to be here, and needn't pass the start any more. */
    sought(toSec: number) {
      startSec = Math.min(startSec, toSec);
    },
    /** True when the title has played out. */
    ended: (isSeeking: boolean): boolean =>
      guard.ended({ seeking: isSeeking, contentSec: navigator.contentSec() }) === "ended",
  };
}

export type TitleProgress = ReturnType<typeof createTitleProgress>;
