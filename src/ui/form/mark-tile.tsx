import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { FORM } from "./form-metrics";

const ICON_SIZE = 28;

export function MarkTile({ icon, tone = "brand" }: { icon: IconName; tone?: "brand" | "solid" }) {
  const { c } = useTheme();
  const solid = tone === "solid";
  return (
    <View style={[styles.tile, { backgroundColor: solid ? c.brand : c.brandSoft }]}>
      <Icon name={icon} size={ICON_SIZE} color={solid ? c.onBrand : c.brand} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: FORM.markTile,
    height: FORM.markTile,
    borderRadius: tokens.radius.lg,
    alignItems: "center",
    justifyContent: "center",
  },
});
