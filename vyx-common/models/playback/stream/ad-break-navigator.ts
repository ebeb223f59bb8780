import { breakAt, breakEnd, finishedBreak, matchTime, rewatchedBreak, seekPlan, streamTime } from "../../ads";
import type { ServerAdBreak } from "../playback-descriptor";

/** Where the engine must go instead of playing on. `sought`: the viewer asked to be there. */
export interface SeekRedirect {
  toSec: number;
  sought: boolean;
}

/** A seek that goes on from the end of a break, which must be seen first. */
interface HeldSeek {
  gate: ServerAdBreak;
  toSec: number;
}

/** Leads a playback through a stream with ad breaks in it: each is played once, and none that must be seen is missed. */
export function createAdBreakNavigator(breaks: readonly ServerAdBreak[]) {
  const seenIds = new Set<string>();
  let streamSec = 0;
  let held: HeldSeek | undefined;

  function breakOn(sec: number): ServerAdBreak | undefined {
    const breakId = breakAt(breaks, sec)?.breakId;
    return breaks.find(({ id }) => id === breakId);
  }

  function afterBreak(adBreak: ServerAdBreak): SeekRedirect | undefined {
    seenIds.add(adBreak.id);
    if (held?.gate !== adBreak) return undefined;
    const { toSec } = held;
    held = undefined;
    return { toSec, sought: true };
  }

  function seekStream(toSec: number): number {
    const plan = seekPlan(breaks, seenIds, streamSec, toSec);
    // Fractions add up to a little more: the break before may seem to go on here.
    const gate = breaks.find(({ startSec }) => startSec === plan.seekTo) ?? breakOn(plan.seekTo);
    held = gate && plan.then !== undefined ? { gate, toSec: plan.then } : undefined;
    return plan.seekTo;
  }

  /** A voice command or a headset can move the film, too. */
  function hasLeftWay({ gate }: HeldSeek, previousSec: number): boolean {
    return streamSec >= breakEnd(gate) || streamSec < Math.min(gate.startSec, previousSec);
  }

  return {
    breaks,
    seenIds: seenIds as ReadonlySet<string>,
    streamSec: () => streamSec,
    contentSec: () => matchTime(breaks, streamSec),
    /** Where the viewer wants to be in the content, while ads are still to be seen on the way there. */
    wantedSec: () => held && matchTime(breaks, held.toSec),
    ad: () => breakAt(breaks, streamSec),
    /** Where playback begins, or goes on after the stream was loaded again. */
    start(atSec: number) {
      streamSec = atSec;
      held = undefined;
    },
    /** The engine reports a position of the stream. */
    reached(nowSec: number): SeekRedirect | undefined {
      const previousSec = streamSec;
      streamSec = nowSec;
      const finished = finishedBreak(breaks, previousSec, nowSec);
      const redirect = finished && afterBreak(finished);
      if (redirect) return redirect;
      if (held && hasLeftWay(held, previousSec)) held = undefined;
      const seen = rewatchedBreak(breaks, seenIds, nowSec);
      return seen && { toSec: breakEnd(seen), sought: false };
    },
    /** Where a seek to a place in the content goes first. */
    seek: (contentSec: number): number => seekStream(streamTime(breaks, contentSec)),
    /** The same for a place in the stream. */
    seekStream,
    /** A seek goes on after the ads that are on now, and nothing else has to happen for it. */
    isHeld: () => held !== undefined && breakOn(streamSec) === held.gate,
    /** Leaves the break that is on. */
    skip(): SeekRedirect | undefined {
      const adBreak = breakOn(streamSec);
      return adBreak && (afterBreak(adBreak) ?? { toSec: breakEnd(adBreak), sought: false });
    },
  };
}
