import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../../app/locale-provider";
import { openLink } from "../../../platform/links";
import { LinkButton } from "../../../ui/form/link-button";

export function PrivacyPolicyLink({ testID }: { testID: string }) {
  const { t } = useI18n();
  return (
    <LinkButton
      testID={testID}
      label={t("consent.privacyPolicy")}
      align="center"
      onPress={() => openLink(brand.legal.privacy)}
    />
  );
}
