import { brandFormat, formatTime, type Locale, type Translate, zoneLabel } from "../../i18n";
import type { GuideDay, ProgrammeState } from "../../models/content";
import { channelPrefixes } from "../../models/live/channel-prefixes";
import { channelShortName } from "../../models/live/channel-short-name";
import { type FirstBlocks, firstBlocks } from "../../models/live/first-blocks";
import { dayChips, dayLabel } from "../../models/live/guide-days";
import { dayWidth, initialScrollX, nowLineX, rowsForDay, rulerMarks } from "../../models/live/guide-grid";
import type { GuideBlock, GuideDayChip, GuideRow } from "../../models/live/guide-records";
import { onCatchUp, progressPercent, stateAt } from "../../models/live/programme-state";
import { remindedIds } from "../../models/live/reminded-ids";
import { stateWordKey } from "../../models/live/state-word";
import type { Timers } from "../../models/ports";
import { type GuideData, guideNowMs } from "./guide-data";

interface GuideViewOptions {
  data: GuideData;
  dayKey?: string | null;
  reminders?: readonly { id: string }[] | null;
  startOverOn?: boolean;
  clock: Pick<Timers, "now">;
  locale: Locale;
  t: Translate;
}

export interface GuideBlockView {
  id: string;
  channelId: string;
  title: string;
  x: number;
  width: number;
  state: ProgrammeState;
  catchUp: boolean;
  startOver: boolean;
  reminded: boolean;
  live: boolean;
  stateLabel: string;
  label: string;
  /** In percent, of what is on. */
  progress?: number;
}

export interface GuideRowView {
  channelId: string;
  name: string;
  shortName: string;
  number: number;
  blocks: GuideBlockView[];
}

/** One day of the guide with all its texts. */
export interface GuideView {
  timeZone: string;
  zone: string;
  days: (Pick<GuideDayChip, "key" | "kind"> & { label: string; selected: boolean })[];
  day: GuideDay;
  width: number;
  ruler: { x: number; label: string }[];
  nowX: number | null;
  scrollX: number;
  first: FirstBlocks;
  remindersOn: boolean;
  rows: GuideRowView[];
}

export function buildGuideView(options: GuideViewOptions): GuideView | null {
  const { data, dayKey, reminders = null, startOverOn = true, clock, locale, t } = options;
  const { guide, yesterday } = data;
  const chips = dayChips(guide.days, yesterday);
  const chip = chips.find(({ key }) => key === dayKey) ?? chips.find(({ kind }) => kind === "today");
  if (!chip) return null;

  const { timeZone } = brandFormat();
  const now = guideNowMs(data, clock);
  const { day } = chip;
  const rows = rowsForDay(guide.channels, day);
  const reminded = remindedIds([guide], reminders);
  const time = (iso: string) => formatTime(iso, locale);

  function blockView({ p, x, width }: GuideBlock, { channel }: GuideRow): GuideBlockView {
    const state = stateAt(p, now);
    const stateLabel = t(stateWordKey(p, now, reminded.has(p.id)));
    return {
      id: p.id,
      channelId: channel.id,
      title: p.name,
      x,
      width,
      state,
      catchUp: onCatchUp(p, now),
      startOver: startOverOn && state === "now" && p.startOverAllowed,
      reminded: reminded.has(p.id),
      live: p.live,
      stateLabel,
      label: t("live.blockLabel", {
        title: p.name,
        channel: channel.name,
        start: time(p.start),
        end: time(p.end),
        state: stateLabel,
      }),
      ...(state === "now" && { progress: Math.round(progressPercent(p, now)) }),
    };
  }

  return {
    timeZone,
    zone: t("live.timesIn", { zone: zoneLabel(new Date(now), timeZone) }),
    days: chips.map((each) => ({
      key: each.key,
      kind: each.kind,
      label: dayLabel(each, locale, timeZone, t),
      selected: each === chip,
    })),
    day,
    width: dayWidth(day),
    ruler: rulerMarks(day).map(({ x, at }) => ({ x, label: time(at) })),
    nowX: nowLineX(day, now),
    scrollX: initialScrollX(rows, day, now),
    first: firstBlocks(rows, now),
    remindersOn: !guide.remindersUnavailable,
    rows: rows.map((row) => ({
      channelId: row.channel.id,
      name: row.channel.name,
      shortName: channelShortName(row.channel.name, channelPrefixes()),
      number: row.channel.number,
      blocks: row.blocks.map((block) => blockView(block, row)),
    })),
  };
}
