import { channelFace } from "./cards";
import type { GuideQuery } from "./content-reads";
import { daysFrom, zoneMidnight } from "./guide-days";
import type { GuideSpan } from "./live-records";
import { programmeView, slotVisible } from "./programme-view";
import type { ReadContext } from "./read-context";
import { slotsOf } from "./timed-slots";
import { channelOpen } from "./visibility";

export const OFFLINE_GUIDE_DAYS = 5;

const isoTime = (ms: number) => new Date(ms).toISOString();

export function guideView(context: ReadContext, options: GuideQuery = {}): GuideSpan {
  const { guide, channels } = context.release;
  // Without a zone of its own, a guide follows the brand's.
  const zone = guide.tz || undefined;
  const asked = Date.parse(options.from ?? "");
  const first = Number.isNaN(asked) ? zoneMidnight(context.now, zone) : asked;
  const days = daysFrom(first, options.days ?? OFFLINE_GUIDE_DAYS, zone);
  const last = days.at(-1)?.end ?? first;
  const isCovered = (start: number, end: number) =>
    start >= Date.parse(guide.from) && end <= Date.parse(guide.to);

  return {
    timeZone: guide.tz,
    now: isoTime(context.now),
    from: isoTime(first),
    to: isoTime(last),
    days: days.map(({ date, start, end }) => ({ date, start: isoTime(start), end: isoTime(end) })),
    channels: Object.entries(channels)
      .filter(([, channel]) => channelOpen(context, channel))
      .map(([id, channel]) => ({
        ...channelFace(context, id, channel),
        programmes: slotsOf(context, id)
          .filter((slot) => slot.end > first && slot.start < last && slotVisible(context, slot))
          .map((slot) => programmeView(context, id, slot)),
      })),
    needsApi: days.filter(({ start, end }) => !isCovered(start, end)).map(({ date }) => date),
  };
}
