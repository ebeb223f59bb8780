/*
 * Builds a fourteen-day schedule for each channel. Each local day is laid out in minutes from
 * midnight: the grid's anchors keep their times, and programmes drawn from its pool fill the gaps
 * between them. Those minutes then become UTC instants, from which the ids are made. The draw
 * depends only on the channel and the local date, so guides built on different days agree on the
 * days that they share.
 */
import type { GuideSlot, ReleaseGuide } from "vyx-common/models/content";
import { CHANNELS } from "./catalogue/channels";
import { type ChannelGrid, GRIDS, type ProgrammeTemplate } from "./catalogue/programmes";
import { ids } from "./ids";
import { seeded, shuffled } from "./random";

const DAYS_BEFORE = 4;
const DAYS_AFTER = 10;
const DAY_MIN = 24 * 60;
const MINUTE_MS = 60_000;
const CATCH_UP_HOURS = 72;
const ZONE = "Asia/Dubai";
/** The zone keeps this offset all year. */
const ZONE_OFFSET_MIN = 240;

type Placed = ProgrammeTemplate & { at: number };

/** Fills a gap from the pool, in an order of the day's own; the last programme takes what is left over. */
function fill(from: number, to: number, queue: () => ProgrammeTemplate): Placed[] {
  const placed: Placed[] = [];
  let at = from;
  while (at < to) {
    const next = queue();
    const left = to - at - next.min;
    // A remainder under 25 minutes goes to this programme, and one that is too long is cut. With
    // 100 minutes to fill, a programme of 80 leaves 20 and gets all 100; with 40 to fill, one of
    // 60 leaves -20 and gets 40.
    const min = left < 25 ? to - at : next.min;
    placed.push({ ...next, at, min });
    at += min;
  }
  return placed;
}

/** One local day of a channel, from midnight to midnight. */
export function dayOf(channel: string, grid: ChannelGrid, date: string): Placed[] {
  const random = seeded(`${channel} ${date}`);
  let waiting: ProgrammeTemplate[] = [];
  const queue = () => {
    // One queue serves all gaps of the day, so no pool entry is drawn again until the others have
    // had their turn.
    if (waiting.length === 0) waiting = shuffled(grid.pool, random);
    return waiting.pop() as ProgrammeTemplate;
  };
  const placed: Placed[] = [];
  let at = 0;
  for (const anchor of grid.anchors) {
    // Anchors must be listed by time and must not overlap, since they are neither sorted nor
    // trimmed here. An anchor that starts where the last one ended gets no filler.
    placed.push(...fill(at, anchor.at, queue), anchor);
    at = anchor.at + anchor.min;
  }
  return [...placed, ...fill(at, DAY_MIN, queue)];
}

const localMidnight = (day: string, offsetDays: number) =>
  Date.parse(`${day}T00:00:00Z`) + (offsetDays * DAY_MIN - ZONE_OFFSET_MIN) * MINUTE_MS;

/** The fortnight round `day`, which is a date such as "2026-03-01". */
export function guideAround(day: string, shows: (slug: string) => string | undefined): ReleaseGuide {
  // The start's text goes into the programme's id, so another format would change those ids.
  const instant = (ms: number) => new Date(ms).toISOString().replace(".000", "");
  const slotsOf = (channel: string): GuideSlot[] => {
    const grid = GRIDS[channel];
    if (!grid) throw new Error(`No programmes for the channel ${channel}`);
    return Array.from({ length: DAYS_BEFORE + DAYS_AFTER }, (_, index) => {
      const midnight = localMidnight(day, index - DAYS_BEFORE);
      // Adding the offset back makes the UTC text show the local date. Midnight on 10 March is
      // 20:00Z on the 9th, which would otherwise seed the wrong day.
      const date = instant(midnight + ZONE_OFFSET_MIN * MINUTE_MS).slice(0, 10);
      return dayOf(channel, grid, date).map((programme): GuideSlot => {
        const start = instant(midnight + programme.at * MINUTE_MS);
        // A programme whose title isn't shown keeps its slot and name, and only loses the link.
        const title = programme.title && shows(programme.title);
        return {
          id: ids.programme(channel, start),
          start,
          end: instant(midnight + (programme.at + programme.min) * MINUTE_MS),
          name: programme.name,
          live: programme.live ?? false,
          startOver: !programme.live || programme.min >= 60,
          catchUp: programme.live ? 24 : CATCH_UP_HOURS,
          ...(title && { title }),
          ...(programme.mat !== undefined && { mat: programme.mat }),
        };
      });
    }).flat();
  };
  return {
    tz: ZONE,
    from: instant(localMidnight(day, -DAYS_BEFORE)),
    to: instant(localMidnight(day, DAYS_AFTER)),
    channels: Object.fromEntries(CHANNELS.map(({ slug }) => [ids.channel(slug), slotsOf(slug)])),
  };
}
