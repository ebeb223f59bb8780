import { formatTime } from "../../i18n";
import {
  both,
  isRecord,
  list,
  number,
  oneOf,
  orElse,
  orNull,
  plain,
  record,
  text,
  type ValueOf,
  whole,
} from "../values";
import { AGE_BANDS } from "./age-band";

const forAnAge = plain<unknown>(
  (policy) => isRecord(policy) && (policy.ageBand ?? policy.maxMaturityRank) !== undefined,
  "expected an age band or a maturity rank",
);

/** The rules of a kids profile and how much it has watched today. */
export const kidsPolicyRule = whole(
  both(
    record(
      {},
      {
        ageBand: oneOf(AGE_BANDS),
        /** Absent for that of the age band. */
        maxMaturityRank: number,
        /** Times of day, as "19:30". */
        bedtime: orNull(record({ start: text, end: text })),
        dailyLimitMin: orNull(number),
        blockedTitleIds: orElse(list(text), []),
        watchedTodaySec: orElse(number, 0),
      },
    ),
    forAnAge,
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
