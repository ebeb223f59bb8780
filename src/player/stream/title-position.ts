import { streamPositionFor } from "vyx-common/models/ads";
import { createScreenGuard, type ScreenGuardOptions } from "vyx-common/models/playback";
import type { StartPlace } from "../start/create-title-places";
import type { StreamEngine } from "./stream-engine";

/** Reports are this coarse. */
const START_REACHED_EARLY_SEC = 1;
/** After watching for this long, positions from other devices no longer move the viewer. */
const ACCEPTED_AFTER_SEC = 30;

export interface TitlePositionOptions
  extends Pick<
    ScreenGuardOptions,
    "timers" | "source" | "markers" | "pendingTarget" | "wantPlay" | "onStalled" | "onReplay"
  > {
  stream: StreamEngine;
}

/**
 * Guards a title's stream. Its position counts as the viewer's once playback has reached the start position, and that is
 * known to be the newest.
 */
export function createTitlePosition({ stream, onReplay, ...options }: TitlePositionOptions) {
  const { navigator, engine } = stream;
  let startSec = 0;
  let hasStarted = false;
  let placeSec = 0;
  let newest: StartPlace["newest"];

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

  /** Seeks to a newer position that has arrived meanwhile, and returns it. */
  function laterSec(): number | undefined {
    const place = newest?.();
    if (!place) return undefined;
    newest = place.newest;
    const isSame = place.sec === placeSec;
    placeSec = place.sec;
    if (isSame) return undefined;
    guard.started(place.sec, place);
    engine()?.seek(streamPositionFor(navigator.breaks, place.sec));
    return place.sec;
  }

  return {
    busy: guard.busy,
    close: guard.close,
    /** The viewer's place while playback is at `contentSec`; undefined until it has reached its start. */
    placeAt: (contentSec: number): number | undefined =>
      hasStarted && !newest ? guard.saved(stream.wantedSec() ?? contentSec) : undefined,
    /** Seeks to the start position. */
    start(sec: number, place: StartPlace) {
      startAt(sec);
      placeSec = place.sec;
      newest = place.newest;
      guard.started(sec, place);
      const streamSec = navigator.streamSec();
      if (streamSec > 0) engine()?.seek(streamSec);
    },
    /** The new start position, if stream length or another device changed it; the engine seeks there. */
    time(streamSec: number, engineDurationSec: number): number | undefined {
      const movedSec = laterSec() ?? guard.time(streamSec, engineDurationSec);
      if (movedSec !== undefined) startAt(movedSec);
      return movedSec;
    },
    /** Playback runs where the navigator says. */
    watched() {
      const playedSec = navigator.contentSec() - startSec;
      hasStarted ||= playedSec >= -START_REACHED_EARLY_SEC;
      if (playedSec >= ACCEPTED_AFTER_SEC) newest = undefined;
    },
    /** The viewer has taken the controls, and so goes on from here. */
    accepted() {
      newest = undefined;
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
