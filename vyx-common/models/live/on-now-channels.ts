/*
 * Turns each guide channel into a record of what is on at one moment and what follows, then picks
 * one to feature from those records.
 */
import type { GuideChannel, Programme } from "../content";
import type { OnNowChannel } from "./guide-records";
import { stateAt } from "./programme-state";
import { timesOf } from "./programme-times";

function onNowChannel({ programmes, ...channel }: GuideChannel, nowMs: number): OnNowChannel {
  let onNow: Programme | undefined;
  let next: Programme | undefined;
  // Start times decide because programmes may come unsorted; of two that start together the one
  // listed first stays.
  const isFirst = (first: Programme | undefined, start: number) => !first || start < timesOf(first).start;
  for (const programme of programmes) {
    if (stateAt(programme, nowMs) === "now" && isFirst(onNow, timesOf(programme).start)) onNow = programme;
  }
  // Nothing on leaves out what is next as well, even when a later programme is known.
  if (!onNow) return { ...channel, live: false };

  // The next one must start at or after this end: while 10:00 to 12:00 is on, one from 10:30 is
  // skipped.
  const { end } = timesOf(onNow);
  for (const programme of programmes) {
    const { start } = timesOf(programme);
    if (start > nowMs && start >= end && isFirst(next, start)) next = programme;
  }
  return {
    ...channel,
    live: onNow.live,
    onNow: { ...onNow, state: "now", catchUp: false },
    ...(next && { next: { ...next, state: "later", catchUp: false } }),
  };
}

export const onNowChannels = (channels: readonly GuideChannel[], nowMs: number): OnNowChannel[] =>
  channels.map((channel) => onNowChannel(channel, nowMs));

/** The first channel with a live broadcast, else the first with anything on. */
export const featuredChannel = (channels: readonly OnNowChannel[]): OnNowChannel | undefined =>
  channels.find(({ onNow, live }) => onNow && live) ?? channels.find(({ onNow }) => onNow);
