import { StyleSheet, View } from "react-native";
import { Icon } from "../controls/icon";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { FORM } from "./form-metrics";

const { tile, tileGap, radius, alpha } = FORM.passkeyArt;
const KEY_SIZE = 28;

/** The brand's tiles, one of them with a key. */
export function PasskeyArt() {
  const { c } = useTheme();
  const plain = <View style={[styles.tile, { backgroundColor: c.brand, opacity: alpha }]} />;
  return (
    <View {...HIDDEN_FROM_READERS} style={[styles.art, { backgroundColor: c.surface }]}>
      {plain}
      <View style={[styles.tile, { backgroundColor: c.tileCopper }]}>
        <Icon name="key" size={KEY_SIZE} color={c.onAccent} />
      </View>
      {plain}
      {plain}
    </View>
  );
}

const styles = StyleSheet.create({
  art: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignSelf: "flex-start",
    width: 2 * tile + 3 * tileGap,
    padding: tileGap,
    gap: tileGap,
    borderRadius: radius,
  },
  tile: {
    width: tile,
    height: tile,
    borderRadius: tokens.radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
});
