import { entryOf } from "../values";
import type { ReadContext } from "./read-context";
import type { GuideSlot } from "./release";

export interface TimedSlot {
  slot: GuideSlot;
  /** Milliseconds. */
  start: number;
  end: number;
}

// Reading thousands of dates takes longer than all the rest of a response, and a release never changes.
const timed = new WeakMap<readonly GuideSlot[], readonly TimedSlot[]>();

/** The guide of a channel. */
export function slotsOf({ release }: ReadContext, channelId: string): readonly TimedSlot[] {
  const slots = entryOf(release.guide.channels, channelId);
  if (!slots) return [];
  const known = timed.get(slots);
  if (known) return known;
  const read = slots.map((slot) => ({ slot, start: Date.parse(slot.start), end: Date.parse(slot.end) }));
  timed.set(slots, read);
  return read;
}
