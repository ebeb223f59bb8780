import { formatTime } from "../../i18n";
import { list, number, oneOf, orElse, orNull, record, text, type ValueOf, whole } from "../values";
import { AGE_BANDS } from "./age-band";

/** The rules of a kids profile and how much it has watched today. */
export const kidsPolicyRule = whole(
  record(
    { maxMaturityRank: number },
    {
      ageBand: oneOf(AGE_BANDS),
      /** Times of day, as "19:30". */
      bedtime: orNull(record({ start: text, end: text })),
      dailyLimitMin: orNull(number),
      blockedTitleIds: orElse(list(text), []),
      watchedTodaySec: orElse(number, 0),
    },
  ),
);
export interface KidsPolicy extends ValueOf<typeof kidsPolicyRule> {}
export type Bedtime = NonNullable<KidsPolicy["bedtime"]>;

/** Null without a daily limit. */
export function kidsMinutesLeft(
  policy: Pick<KidsPolicy, "dailyLimitMin" | "watchedTodaySec">,
): number | null {
  if (policy.dailyLimitMin === null) return null;
  return Math.max(0, policy.dailyLimitMin - Math.floor(policy.watchedTodaySec / 60));
}

/** Whether a child may not watch at this moment, in ms. */
export function isBedtime(bedtime: Bedtime | null | undefined, now: number): boolean {
  if (!bedtime) return false;
  const { start, end } = bedtime;
  const time = formatTime(now, "en");
  return start < end ? time >= start && time < end : time >= start || time < end;
}

/** Why a child may not watch at this moment, in ms; null while they may. */
export function kidsStop(
  policy: Pick<KidsPolicy, "bedtime" | "dailyLimitMin" | "watchedTodaySec">,
  now: number,
): "KIDS_BEDTIME" | "KIDS_LIMIT" | null {
  if (isBedtime(policy.bedtime, now)) return "KIDS_BEDTIME";
  return kidsMinutesLeft(policy) === 0 ? "KIDS_LIMIT" : null;
}

interface PolicyReader {
  getProfilePolicy(profileId: string, signal?: AbortSignal): Promise<KidsPolicy>;
}

export const loadPolicy = (api: PolicyReader, profileId: string, signal?: AbortSignal): Promise<KidsPolicy> =>
  api.getProfilePolicy(profileId, signal);
