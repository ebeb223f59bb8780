import { Text } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { openLink } from "../../../platform/links";
import { Button } from "../../../ui/controls/button";
import { useTheme } from "../../../ui/theme/theme";
import { typeStyle } from "../../../ui/theme/type-style";
import { planCard } from "../plan-card";
import { AccountGroup, Caption, GroupCard } from "./account-group";
import type { GroupProps } from "./use-account-page";

export function PlanGroup({ page }: GroupProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { plan, features, purchase } = planCard(page.plan, useToggles().payments, t);
  return (
    <AccountGroup title={t("account.plan")} testID="account-plan">
      <GroupCard padded>
        {plan ? (
          <>
            <Text testID="plan-name" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
              {plan.name}
            </Text>
            <Caption>{features}</Caption>
          </>
        ) : (
          <Text testID="plan-none" style={[typeStyle(locale, "body"), { color: c.muted }]}>
            {t("account.planNone")}
          </Text>
        )}
        {purchase && (
          <Button
            testID="plan-purchase"
            label={t("account.changePlan")}
            onPress={() => openLink(brand.legal.help)}
          />
        )}
      </GroupCard>
    </AccountGroup>
  );
}
