import { formatTime, localDate } from "vyx-common/i18n";
import type { Profile } from "./records";

export const watchedToday = ({ watched }: Profile, now: number) =>
  watched.day === localDate(now) ? watched.sec : 0;

export function addWatched(profile: Profile, seconds: number, now: number) {
  profile.watched = { day: localDate(now), sec: watchedToday(profile, now) + seconds };
}

/** Why a kids profile may not watch now; null while it may. */
export function kidsStop(profile: Profile, now: number): "KIDS_LIMIT" | "KIDS_BEDTIME" | null {
  const { bedtime = null, dailyLimitMin = null } = profile.kids ?? {};
  if (bedtime) {
    const time = formatTime(now, "en");
    const { start, end } = bedtime;
    const asleep = start < end ? time >= start && time < end : time >= start || time < end;
    if (asleep) return "KIDS_BEDTIME";
  }
  return dailyLimitMin !== null && watchedToday(profile, now) >= dailyLimitMin * 60 ? "KIDS_LIMIT" : null;
}
