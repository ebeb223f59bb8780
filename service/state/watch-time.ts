import { localDate } from "vyx-common/i18n";
import { isBedtime } from "vyx-common/models/profiles";
import type { Profile } from "./records";

export const watchedToday = ({ watched }: Profile, now: number) =>
  watched.day === localDate(now) ? watched.sec : 0;

export function addWatched(profile: Profile, seconds: number, now: number) {
  profile.watched = { day: localDate(now), sec: watchedToday(profile, now) + seconds };
}

/** Why a kids profile may not watch now; null while it may. */
export function kidsStop(profile: Profile, now: number): "KIDS_LIMIT" | "KIDS_BEDTIME" | null {
  const { bedtime, dailyLimitMin = null } = profile.kids ?? {};
  if (isBedtime(bedtime, now)) return "KIDS_BEDTIME";
  return dailyLimitMin !== null && watchedToday(profile, now) >= dailyLimitMin * 60 ? "KIDS_LIMIT" : null;
}
