import { StyleSheet } from "react-native";
import { useI18n } from "../app/locale-provider";
import { isTV } from "../platform/device";
import { FocusPressable } from "../tv/focus-pressable";
import { preferredFocus } from "../tv/focus-request";
import { Spinner } from "../ui/status/spinner";

const SPINNER_SIZE = 48;

/** In place of a picture that is still to come. It has a remote's focus, for which there is nothing else. */
export function PlayerWaiting() {
  const { t } = useI18n();
  return (
    <FocusPressable
      {...preferredFocus()}
      focusable={isTV()}
      accessibilityRole="progressbar"
      accessibilityLabel={t("player.loading")}
      style={styles.waiting}
    >
      <Spinner size={SPINNER_SIZE} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  waiting: { flex: 1, alignItems: "center", justifyContent: "center" },
});
