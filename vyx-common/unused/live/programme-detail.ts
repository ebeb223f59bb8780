import { brandFormat, formatTime, type Locale, type Translate, weekdayDay } from "../../i18n";
import type { GuideChannel, Programme } from "../../models/content";
import { type DetailAction, detailAction } from "../../models/live/detail-action";
import { relativeDay } from "../../models/live/guide-days";
import type { RelativeDay } from "../../models/live/guide-records";
import type { NavTarget } from "../../models/navigation";
import type { Timers } from "../../models/ports";
import { type GuideData, guideNowMs } from "./guide-data";

interface DetailOptions {
  startOverOn?: boolean;
  t: Translate;
  locale: Locale;
}

export interface ProgrammeDetail {
  action: DetailAction;
  day: RelativeDay | null;
  meta: string;
  target?: NavTarget;
  startOverTarget?: NavTarget;
}

/** The details of a programme, and where its buttons lead. */
export function detailModel(
  programme: Programme,
  channel: Pick<GuideChannel, "id" | "name" | "number">,
  data: GuideData,
  clock: Pick<Timers, "now">,
  reminded: boolean,
  { startOverOn = true, t, locale }: DetailOptions,
): ProgrammeDetail {
  const { timeZone } = brandFormat();
  const { start, end } = programme;
  const today = data.guide.days[0]?.start;
  const day = today === undefined ? null : relativeDay(start, today, timeZone);
  const remindersOn = !data.guide.remindersUnavailable;
  const action = detailAction(programme, guideNowMs(data, clock), reminded, remindersOn, startOverOn);

  const live: NavTarget = { name: "LivePlayer", params: { channelId: channel.id } };
  const slot: NavTarget = { ...live, extra: { slotId: programme.id } };
  return {
    action,
    day,
    meta: t("live.detailMeta", {
      channel: channel.name,
      number: channel.number,
      day: day ? t(`live.${day}`) : weekdayDay(start, locale, timeZone),
      start: formatTime(start, locale),
      end: formatTime(end, locale),
    }),
    ...(action.kind === "watch" && { target: live }),
    ...(action.kind === "watch" && action.startOver && { startOverTarget: slot }),
    ...(action.kind === "catchup" && { target: slot }),
  };
}
