import type { GuideChannel, GuideDay, Programme } from "../content";

/** The day that all these times belong to, in a zone without an offset. */
const DATE = "2026-03-10";

/** "10:30" of the day; whole instants stay as they are. */
export const at = (time: string): string => (time.length > 5 ? time : `${DATE}T${time}:00.000Z`);

export const msAt = (time: string): number => Date.parse(at(time));

export const guideDay = (start = "00:00", end = "2026-03-11T00:00:00.000Z", date = DATE): GuideDay => ({
  date,
  start: at(start),
  end: at(end),
});

export function programme(start: string, end: string, more: Partial<Programme> = {}): Programme {
  return {
    id: `${start}-${end}`,
    channelId: "news",
    name: `From ${start}`,
    start: at(start),
    end: at(end),
    live: false,
    startOverAllowed: true,
    catchUpHours: 0,
    catchUp: false,
    state: "later",
    ...more,
  };
}

export const guideChannel = (
  id: string,
  programmes: readonly Programme[],
  more: Partial<GuideChannel> = {},
): GuideChannel => ({ id, name: id, number: 1, kidsSafe: true, artwork: {}, programmes, ...more });
