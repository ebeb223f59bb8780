import type { NativeAd, NativeAdBreak } from "./native-player-port";

/** Times this near to each other are the same place. */
const SAME_PLACE_SEC = 0.001;
const START_SEC = 0;
const END_SEC = -1;

/** Where content stands between its ad breaks. */
export interface AdSchedule {
  /** Those that wait for their time, and the current one. */
  breaks: readonly NativeAdBreak[];
  /** The break at which content waits. Without ads it has no ad yet. */
  current: { breakId: string; adIndex?: number } | null;
  positionSec: number;
  hasStarted: boolean;
  /** Content has played out; only its last break may still be to come. */
  hasEnded: boolean;
}

export const NO_BREAKS: AdSchedule = {
  breaks: [],
  current: null,
  positionSec: 0,
  hasStarted: false,
  hasEnded: false,
};

function enter(schedule: AdSchedule, adBreak: NativeAdBreak | undefined): AdSchedule {
  if (!adBreak) return schedule;
  const current = { breakId: adBreak.id, ...(adBreak.ads.length > 0 && { adIndex: 0 }) };
  return { ...schedule, current };
}

const breakAt = ({ breaks }: AdSchedule, timeSec: number) =>
  breaks.find((adBreak) => Math.abs(adBreak.timeSec - timeSec) < SAME_PLACE_SEC);

const without = ({ breaks }: AdSchedule, id: string) => breaks.filter((adBreak) => adBreak.id !== id);

/** Another stream begins; what was scheduled stays. */
export const streamLoaded = (schedule: AdSchedule): AdSchedule => ({
  ...schedule,
  positionSec: 0,
  hasEnded: false,
});

export const playAsked = (schedule: AdSchedule): AdSchedule =>
  schedule.hasStarted ? schedule : enter({ ...schedule, hasStarted: true }, breakAt(schedule, START_SEC));

export function breaksScheduled(schedule: AdSchedule, added: readonly NativeAdBreak[]): AdSchedule {
  const ids = new Set(added.map(({ id }) => id));
  const breaks = [...schedule.breaks.filter(({ id }) => !ids.has(id)), ...added];
  const { current } = schedule;
  const waiting = current && current.adIndex === undefined && added.find(({ id }) => id === current.breakId);
  return waiting ? enter({ ...schedule, breaks }, waiting) : { ...schedule, breaks };
}

export function breakDropped(schedule: AdSchedule, id: string): AdSchedule {
  const current = schedule.current?.breakId === id ? null : schedule.current;
  return { ...schedule, breaks: without(schedule, id), current };
}

/** Content played on to `positionSec`, or to the first break on the way. */
export function contentMoved(schedule: AdSchedule, positionSec: number): AdSchedule {
  const crossed = schedule.breaks
    .filter(({ timeSec }) => timeSec > schedule.positionSec && timeSec <= positionSec)
    .sort((a, b) => a.timeSec - b.timeSec)[0];
  return enter({ ...schedule, positionSec: crossed?.timeSec ?? positionSec }, crossed);
}

/** A seek to the very time of a break plays it; those on the way are jumped over. */
export function contentSought(schedule: AdSchedule, positionSec: number): AdSchedule {
  const moved = { ...schedule, positionSec, hasEnded: false };
  if (schedule.current?.adIndex !== undefined) return moved;
  const landed = positionSec > START_SEC ? breakAt(schedule, positionSec) : undefined;
  return enter({ ...moved, current: null }, landed);
}

export const contentEnded = (schedule: AdSchedule): AdSchedule =>
  enter({ ...schedule, hasEnded: true }, breakAt(schedule, END_SEC));

export function currentAd({ breaks, current }: AdSchedule): NativeAd | undefined {
  if (current?.adIndex === undefined) return undefined;
  return breaks.find(({ id }) => id === current.breakId)?.ads[current.adIndex];
}

/** The ad on show is over: the next one's turn, or the content's. */
export function adOver(schedule: AdSchedule): AdSchedule {
  const { current } = schedule;
  if (current?.adIndex === undefined) return schedule;
  const next = { ...schedule, current: { ...current, adIndex: current.adIndex + 1 } };
  return currentAd(next) ? next : breakDropped(schedule, current.breakId);
}
