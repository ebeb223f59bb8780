import type { GuideChannel, GuideDay, LiveChannel, Programme } from "../content";

export type RelativeDay = "today" | "tomorrow" | "yesterday";

export interface GuideDayChip {
  /** The date of its day. */
  key: string;
  kind: RelativeDay | "later";
  day: GuideDay;
}

/** A programme's place in the row of its channel, in guide px from the day's start. */
export interface GuideBlock {
  p: Programme;
  x: number;
  width: number;
}

export interface GuideRow {
  channel: GuideChannel;
  /** By ascending `x`; none when the channel has no programme that day. */
  blocks: readonly GuideBlock[];
}

/** A channel with what is on and what follows. */
export type OnNowChannel = LiveChannel;
