import { brandFormat } from "../../i18n";
import type { ContentReads, GuideChannel, GuideDay, GuideSpan, LiveNow } from "../../models/content";
import { dayBefore, GUIDE_DAYS } from "../../models/live/guide-days";
import { timesOf } from "../../models/live/programme-times";
import { serverClock } from "../../models/live/server-clock";
import type { Timers } from "../../models/ports";
import { isAbortError } from "../../models/service";

type Clock = Pick<Timers, "now">;

interface MutableGuide extends Omit<GuideSpan, "channels"> {
  channels: GuideChannel[];
}

export interface GuideData {
  guide: GuideSpan;
  yesterday: GuideDay | null;
  /** When the guide arrived, in ms. */
  receivedAt: number;
  /** Dates that a held release doesn't cover wholly. */
  needsApi?: readonly string[];
}

export const guideNowMs = ({ guide, receivedAt }: GuideData, clock: Clock): number =>
  serverClock(guide.now, receivedAt, clock.now());

export async function loadLive(
  reads: Pick<ContentReads, "getLive">,
  clock: Clock,
  signal?: AbortSignal,
): Promise<{ live: LiveNow; receivedAt: number }> {
  const live = await reads.getLive(signal);
  return { live, receivedAt: clock.now() };
}

/** Adds to a guide what another one has on its channels from a day on. */
export function mergeChannels(guide: MutableGuide, other: GuideSpan, day: GuideDay): void {
  const start = Date.parse(day.start);
  for (const channel of other.channels) {
    const kept = channel.programmes.filter((programme) => timesOf(programme).end > start);
    const at = guide.channels.findIndex(({ id }) => id === channel.id);
    const own = guide.channels[at];
    if (!own) {
      guide.channels.push({ ...channel, programmes: kept });
      continue;
    }
    const held = new Set(own.programmes.map(({ id }) => id));
    guide.channels[at] = {
      ...own,
      programmes: [...own.programmes, ...kept.filter(({ id }) => !held.has(id))],
    };
  }
}

async function guideOfYesterday(
  reads: Pick<ContentReads, "getGuide">,
  today: GuideDay | undefined,
  signal?: AbortSignal,
): Promise<GuideSpan | null> {
  if (!today) return null;
  try {
    const from = dayBefore(today.start, brandFormat().timeZone);
    return await reads.getGuide({ from, days: 1 }, signal);
  } catch (error) {
    if (isAbortError(error)) throw error;
    return null;
  }
}

/** The guide with yesterday's programmes, which can still be caught up with. */
export async function loadGuide(
  reads: Pick<ContentReads, "getGuide">,
  clock: Clock,
  signal?: AbortSignal,
): Promise<GuideData> {
  const ahead = await reads.getGuide({ days: GUIDE_DAYS }, signal);
  const guide: MutableGuide = { ...ahead, channels: [...ahead.channels] };
  const before = await guideOfYesterday(reads, ahead.days[0], signal);
  const yesterday = before?.days[0] ?? null;
  if (before && yesterday) mergeChannels(guide, before, yesterday);
  return {
    guide,
    yesterday,
    receivedAt: clock.now(),
    ...(ahead.needsApi && {
      needsApi: [...new Set([...ahead.needsApi, ...(before?.needsApi ?? [])])],
    }),
  };
}
