import { breakAt, breakEnd, finishedBreak, matchTime, rewatchedBreak, seekPlan, streamTime } from "../../ads";
import type { ServerAdBreak } from "../playback-descriptor";

/** Where the engine must go instead of playing on. `sought`: the viewer asked to be there. */
export interface SeekRedirect {
  toSec: number;
  sought: boolean;
}

/** Leads a playback through a stream with ad breaks in it: each is played once, and none that must be seen is missed. */
export function createAdBreakNavigator(breaks: readonly ServerAdBreak[]) {
  const seenIds = new Set<string>();
  let streamSec = 0;
  let plannedSec: number | undefined;
  /** The break that must be seen first. */
  let gateId: string | undefined;

  function afterBreak(adBreak: ServerAdBreak): SeekRedirect | undefined {
    seenIds.add(adBreak.id);
    const toSec = plannedSec;
    plannedSec = undefined;
    return toSec === undefined ? undefined : { toSec, sought: true };
  }

  function seekStream(toSec: number): number {
    const plan = seekPlan(breaks, seenIds, streamSec, toSec);
    plannedSec = plan.then;
    gateId = plannedSec === undefined ? undefined : breakAt(breaks, plan.seekTo)?.breakId;
    return plan.seekTo;
  }

  return {
    breaks,
    seenIds: seenIds as ReadonlySet<string>,
    streamSec: () => streamSec,
    contentSec: () => matchTime(breaks, streamSec),
    /** Where the viewer wants to be in the content, while ads are still to be seen on the way there. */
    wantedSec(): number | undefined {
      const gate = breaks.find(({ id }) => id === gateId);
      const isOnTheWay = gate !== undefined && streamSec < breakEnd(gate);
      return isOnTheWay && plannedSec !== undefined ? matchTime(breaks, plannedSec) : undefined;
    },
    ad: () => breakAt(breaks, streamSec),
    /** Where playback begins, or goes on after the stream was loaded again. */
    start(atSec: number) {
      streamSec = atSec;
    },
    /** The engine reports a position of the stream. */
    reached(nowSec: number): SeekRedirect | undefined {
      const previousSec = streamSec;
      streamSec = nowSec;
      const finished = finishedBreak(breaks, previousSec, nowSec);
      const redirect = finished && afterBreak(finished);
      if (redirect) return redirect;
      const seen = rewatchedBreak(breaks, seenIds, nowSec);
      return seen && { toSec: breakEnd(seen), sought: false };
    },
    /** Where a seek to a place in the content goes first. */
    seek: (contentSec: number): number => seekStream(streamTime(breaks, contentSec)),
    /** The same for a place in the stream. */
    seekStream,
    /** A seek goes on after the ads that are on now, and nothing else has to happen for it. */
    isHeld: () => plannedSec !== undefined && breakAt(breaks, streamSec)?.breakId === gateId,
    /** Leaves the break that is on. */
    skip(): SeekRedirect | undefined {
      const state = breakAt(breaks, streamSec);
      const adBreak = breaks.find(({ id }) => id === state?.breakId);
      return adBreak && (afterBreak(adBreak) ?? { toSec: breakEnd(adBreak), sought: false });
    },
  };
}
