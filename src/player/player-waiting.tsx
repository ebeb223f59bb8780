import { StyleSheet, View } from "react-native";
import { useI18n } from "../app/locale-provider";
import { Spinner } from "../ui/status/spinner";

const SPINNER_SIZE = 48;

/** In place of a picture that is still to come. */
export function PlayerWaiting() {
  const { t } = useI18n();
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={t("player.loading")}
      style={styles.waiting}
    >
      <Spinner size={SPINNER_SIZE} />
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { flex: 1, alignItems: "center", justifyContent: "center" },
});
