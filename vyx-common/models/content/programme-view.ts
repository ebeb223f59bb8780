import type { Programme, ProgrammeState } from "./live-records";
import { localised, present, type ReadContext } from "./read-context";
import type { TimedSlot } from "./timed-slots";
import { titleVisible } from "./visibility";

const HOUR_MS = 3_600_000;
/** The last moment that has a date. */
const END_OF_TIME_MS = 8.64e15;

function stateAt(now: number, start: number, end: number): ProgrammeState {
  if (end <= now) return "past";
  return start <= now ? "now" : "later";
}

export function programmeView(
  context: ReadContext,
  channelId: string,
  { slot, start, end }: TimedSlot,
): Programme {
  const { now } = context;
  const state = stateAt(now, start, end);
  const catchUpUntil = slot.catchUp > 0 ? Math.min(end + slot.catchUp * HOUR_MS, END_OF_TIME_MS) : undefined;
  return {
    id: slot.id,
    channelId,
    name: localised(context, slot.name),
    start: slot.start,
    end: slot.end,
    live: slot.live,
    startOverAllowed: slot.startOver,
    catchUpHours: slot.catchUp,
    ...(catchUpUntil !== undefined && { catchUpUntil: new Date(catchUpUntil).toISOString() }),
    catchUp: state === "past" && catchUpUntil !== undefined && catchUpUntil > now,
    state,
    ...present({ titleId: slot.title, episodeId: slot.episode, maturityRank: slot.mat }),
  };
}

export const slotVisible = (context: ReadContext, { slot }: TimedSlot): boolean =>
  slot.title === undefined || titleVisible(context, slot.title);
