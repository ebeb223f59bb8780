import { StyleSheet, Text, View } from "react-native";
import type { ConsentChoices } from "vyx-common/models/consent";
import { useI18n } from "../../../app/locale-provider";
import { SwitchRow } from "../../../ui/form/switch-row";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface ConsentCategoriesProps {
  value: ConsentChoices;
  onChange: (change: Partial<ConsentChoices>) => void;
  disabled?: boolean;
}

export function EssentialCategory() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View accessible testID="consent-essential" style={styles.texts}>
      <View style={styles.row}>
        <Text style={[typeStyle(locale, "body"), styles.name, { color: c.ink }]}>
          {t("consent.essential")}
        </Text>
        <Text style={[typeStyle(locale, "label"), { color: c.muted }]}>{t("consent.alwaysOn")}</Text>
      </View>
      <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("consent.essentialBody")}</Text>
    </View>
  );
}

function Divider() {
  const { c } = useTheme();
  return <View style={[styles.divider, { backgroundColor: c.line }]} />;
}

/** What data is used for, with a switch for each use that the viewer decides on. */
export function ConsentCategories({ value, onChange, disabled }: ConsentCategoriesProps) {
  const { t } = useI18n();
  return (
    <View style={styles.categories}>
      <EssentialCategory />
      <Divider />
      <SwitchRow
        testID="consent-analytics"
        label={t("consent.analytics")}
        help={t("consent.analyticsBody")}
        value={value.analytics}
        onChange={(analytics) => onChange({ analytics })}
        disabled={disabled}
      />
      <Divider />
      <SwitchRow
        testID="consent-advertising"
        label={t("consent.advertising")}
        help={t("consent.advertisingBody")}
        value={value.advertising}
        onChange={(advertising) => onChange({ advertising })}
        disabled={disabled}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  categories: { gap: tokens.space[4] },
  texts: { gap: tokens.space[1] },
  row: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  name: { flex: 1 },
  divider: { height: 1 },
});
