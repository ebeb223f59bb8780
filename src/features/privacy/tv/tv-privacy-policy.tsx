import { Text, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../../app/locale-provider";
import { useTvType } from "../../../tv/tv-type";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { useTheme } from "../../../ui/theme/theme";
import { rowSize } from "./row-size";

/** Tells where the policy is: a television has no browser to open it in. */
export function TvPrivacyPolicy() {
  const theme = useTheme();
  const { t } = useI18n();
  const { type } = useTvType();
  const color = theme.c.muted;
  return (
    <View
      accessible
      testID="tv-consent-policy"
      style={{ gap: rowSize(theme).textGap, alignItems: "flex-start" }}
    >
      <Text style={[type("tv_label", 500), { color }]}>{t("consent.privacyPolicy")}</Text>
      <View style={LEFT_TO_RIGHT}>
        <Text style={[type("tv_label"), { color }]}>{brand.legal.privacy}</Text>
      </View>
    </View>
  );
}
