import type { Locale, TextKey } from "vyx-common/brand";
import { leftKey, type Translate } from "vyx-common/i18n";
import { type KidsPolicy, kidsMinutesLeft } from "vyx-common/models/profiles";

export type WatchingRules = Pick<KidsPolicy, "bedtime" | "dailyLimitMin" | "watchedTodaySec">;

export interface KidsLines {
  bedtime?: string;
  watching?: string;
}

/** Bedtime and remaining watching time of a kids profile, as text. */
export function kidsLines(
  policy: WatchingRules | null | undefined,
  failed: boolean,
  locale: Locale,
  t: Translate,
): KidsLines | null {
  if (!policy && !failed) return null;
  const bedtime = policy?.bedtime ? t("kids.bedtime", { time: policy.bedtime.start }) : undefined;
  const minutes = policy ? kidsMinutesLeft(policy) : null;
  const watching = (): TextKey | undefined => {
    if (failed) return "kids.policyError";
    if (minutes === null) return bedtime ? undefined : "kids.noLimit";
    return minutes === 0 ? "kids.leftNone" : leftKey(minutes, locale);
  };
  const key = watching();
  return { bedtime, watching: key && t(key, { min: minutes ?? 0 }) };
}
