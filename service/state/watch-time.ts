import { localDate } from "vyx-common/i18n";
import * as rules from "vyx-common/models/profiles";
import type { Profile } from "./records";

export const watchedToday = ({ watched }: Profile, now: number) =>
  watched.day === localDate(now) ? watched.sec : 0;

export function addWatched(profile: Profile, seconds: number, now: number) {
  profile.watched = { day: localDate(now), sec: watchedToday(profile, now) + seconds };
}

/** Why a kids profile may not watch now; null while it may. */
export const kidsStop = (profile: Profile, now: number) =>
  profile.kids && rules.kidsStop({ ...profile.kids, watchedTodaySec: watchedToday(profile, now) }, now);
