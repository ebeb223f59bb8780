/*
 * Edits the rules of a kids profile: age band, highest maturity rank, bedtime and wake time, daily
 * limit and blocked titles. KidsRules holds no state. It draws the rules it is given and reports
 * each choice through onChange as a partial change, which the caller merges and passes back as new
 * rules. Select fields and segments work with strings, so null and numbers are turned into strings
 * on the way in and back again on the way out.
 */
import { StyleSheet, Text, View } from "react-native";
import {
  AGE_BANDS,
  ageBandKey,
  BEDTIME_STARTS,
  DAILY_LIMITS,
  limitLabel,
  type KidsRules as Rules,
  ranksFor,
  WAKE_TIMES,
  withAgeBand,
} from "vyx-common/models/profiles";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { Segmented } from "../../../ui/form/segmented";
import { SelectField } from "../../../ui/form/select-field";
import { Stack } from "../../../ui/form/stack";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface KidsRulesProps {
  rules: Rules;
  /**
   * Receives only the fields that change. The caller has to merge them into the current rules, as
   * the fields left out keep their values.
   */
  onChange: (changes: Partial<Rules>) => void;
  bedtimeError?: string;
  disabled: boolean;
}

/** The choice that stands for null. */
const NONE = "none";

/**
 * Indexed by rank, so the order matters: rank 1 reads "profile.rank1". A rank beyond the end falls
 * back to the first label.
 */
const RANK_KEYS = ["profile.rank0", "profile.rank1"] as const;

/**
 * Lists the blocked titles by id, with a button to unblock each. It takes no bedtimeError, since
 * no time is chosen here.
 */
function BlockedTitles({ rules, onChange, disabled }: Omit<KidsRulesProps, "bedtimeError">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { blockedTitleIds } = rules;
  // Sends the whole remaining list, because a merge replaces the array and does not combine its
  // entries. With "a", "b" and "c" blocked, unblocking "b" sends "a" and "c".
  const unblock = (titleId: string) =>
    onChange({ blockedTitleIds: blockedTitleIds.filter((id) => id !== titleId) });
  return (
    <View testID="edit-blocked" style={styles.blocked}>
      <Text style={[typeStyle(locale, "label"), { color: c.ink }]}>{t("profile.blocked")}</Text>
      {blockedTitleIds.length === 0 && (
        <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("profile.blockedNone")}</Text>
      )}
      {blockedTitleIds.map((id) => (
        <View key={id} style={styles.title}>
          <Text numberOfLines={1} style={[typeStyle(locale, "body"), styles.name, { color: c.ink }]}>
            {t("profile.blockedItem", { id })}
          </Text>
          <Button
            size="sm"
            variant="ghost"
            label={t("profile.unblock")}
            accessibilityLabel={t("profile.unblockLabel", { id })}
            disabled={disabled}
            onPress={() => unblock(id)}
          />
        </View>
      ))}
    </View>
  );
}

/**
 * Fields that depend on others come and go with the rules: the rank choice needs more than one
 * rank, and the wake time needs a bedtime. A change of age band goes through withAgeBand with the
 * whole rules, because the ranks on offer depend on the band.
 */
export function KidsRules({ rules, onChange, bedtimeError, disabled }: KidsRulesProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { ageBand, maxMaturityRank, bedtimeStart, bedtimeEnd, dailyLimitMin } = rules;
  const ranks = ranksFor(ageBand);
  // The null entry comes first and gets the value "none", while a limit of 60 would get "60". The
  // select field's onChange reverses this: "none" becomes null and "60" becomes 60. The ??
  // replaces only null, so a limit of 0 would stay "0".
  const limits = [null, ...DAILY_LIMITS].map((minutes) => {
    const { key, vars } = limitLabel(minutes);
    return { value: String(minutes ?? NONE), label: t(key, vars) };
  });
  // Made from the current limit and not looked up among the choices, so the placeholder can also
  // name a limit that DAILY_LIMITS lacks.
  const limit = limitLabel(dailyLimitMin);
  const bedtimes = BEDTIME_STARTS.map((time) => ({ value: time, label: t("profile.bedtimeAt", { time }) }));
  return (
    <View testID="edit-kids-rules" style={styles.rules}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
        {t("profile.kidsRules")}
      </Text>
      <Segmented
        label={t("profile.ageBand")}
        options={AGE_BANDS.map((band) => ({
          value: band,
          label: t(ageBandKey(band)),
          testID: `edit-age-${band}`,
        }))}
        value={ageBand}
        onChange={(band) => onChange(withAgeBand(rules, band))}
      />
      <Stack gap="1">
        {ranks.length > 1 && (
          <Segmented
            label={t("profile.maturity")}
            options={ranks.map((rank) => ({
              value: String(rank),
              label: t(RANK_KEYS[rank] ?? RANK_KEYS[0]),
              testID: `edit-rank-${rank}`,
            }))}
            value={String(maxMaturityRank)}
            onChange={(rank) => onChange({ maxMaturityRank: Number(rank) })}
          />
        )}
        <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("profile.maturityHelp")}</Text>
      </Stack>
      <SelectField
        testID="edit-bedtime"
        label={t("profile.bedtime")}
        // Times and limits set elsewhere may not be among the choices.
        placeholder={bedtimeStart ? t("profile.bedtimeAt", { time: bedtimeStart }) : t("profile.bedtimeNone")}
        choices={[{ value: NONE, label: t("profile.bedtimeNone") }, ...bedtimes]}
        value={bedtimeStart ?? NONE}
        onChange={(time) => onChange({ bedtimeStart: time === NONE ? null : time })}
        error={bedtimeError}
        disabled={disabled}
      />
      {bedtimeStart !== null && (
        <SelectField
          testID="edit-wake"
          label={t("profile.wake")}
          placeholder={t("profile.wakeAt", { time: bedtimeEnd })}
          choices={WAKE_TIMES.map((time) => ({ value: time, label: t("profile.wakeAt", { time }) }))}
          value={bedtimeEnd}
          onChange={(time) => onChange({ bedtimeEnd: time })}
          disabled={disabled}
        />
      )}
      <SelectField
        testID="edit-limit"
        label={t("profile.limit")}
        placeholder={t(limit.key, limit.vars)}
        choices={limits}
        value={String(dailyLimitMin ?? NONE)}
        onChange={(minutes) => onChange({ dailyLimitMin: minutes === NONE ? null : Number(minutes) })}
        disabled={disabled}
      />
      <BlockedTitles rules={rules} onChange={onChange} disabled={disabled} />
    </View>
  );
}

const styles = StyleSheet.create({
  rules: { gap: tokens.space[4] },
  blocked: { gap: tokens.space[1] },
  title: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  name: { flex: 1 },
});
