import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../../app/locale-provider";
import { openLink } from "../../../platform/links";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { useTheme } from "../../../ui/theme/theme";
import { AccountGroup, GroupCard, RowTexts, rowStyle } from "./account-group";
import type { GroupProps } from "./use-account-page";

interface LinkRowProps {
  testID: string;
  icon: IconName;
  title: string;
  meta: string;
  onPress: () => void;
}

function LinkRow({ testID, icon, title, meta, onPress }: LinkRowProps) {
  const { c } = useTheme();
  return (
    <PressArea
      accessibilityRole="link"
      accessibilityLabel={`${title}. ${meta}`}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [rowStyle, { opacity: pressed ? 0.7 : 1 }]}
    >
      <Icon name={icon} color={c.muted} />
      <RowTexts title={title} meta={meta} />
      <Icon name="chevron" color={c.muted} />
    </PressArea>
  );
}

export function HelpGroup({ page }: GroupProps) {
  const { t } = useI18n();
  const { kids, navigate } = page;
  const { privacy, help, terms } = brand.legal;
  return (
    <AccountGroup title={t("account.helpAndAccount")} testID="account-help-group">
      <GroupCard>
        {!kids && (
          <LinkRow
            testID="account-parental"
            icon="lock"
            title={t("account.parental")}
            meta={t("account.parentalMeta")}
            onPress={() => navigate("Profiles", { manage: true })}
          />
        )}
        {!kids && (
          <LinkRow
            testID="account-privacy"
            icon="eye"
            title={t("account.privacy")}
            meta={t("account.privacyMeta")}
            onPress={() => openLink(privacy)}
          />
        )}
        <LinkRow
          testID="account-privacy-settings"
          icon="filters"
          title={t("consent.settings")}
          meta={t("consent.settingsMeta")}
          onPress={() => navigate("Privacy")}
        />
        <LinkRow
          testID="account-help"
          icon="info"
          title={t("account.help")}
          meta={t("account.helpMeta")}
          onPress={() => openLink(help)}
        />
        <LinkRow
          testID="account-terms"
          icon="key"
          title={t("account.terms")}
          meta={t("account.termsMeta")}
          onPress={() => openLink(terms)}
        />
      </GroupCard>
    </AccountGroup>
  );
}
