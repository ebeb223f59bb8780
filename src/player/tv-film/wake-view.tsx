import { useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useT } from "../../app/locale-provider";
import { requestFocusUntil } from "../../tv/focus-request";
import { TV_SCREENS } from "../../tv/screens";

/** Has focus while there is no other control: without a focused one, a device reports no keys. */
export function WakeView() {
  const t = useT();
  const view = useRef<View>(null);
  const hasFocus = useRef(false);
  useEffect(() => requestFocusUntil(view, () => hasFocus.current), []);
  return (
    <View
      {...TV_SCREENS.TvPlayer.target("wake")}
      ref={view}
      accessible
      focusable
      accessibilityLabel={t("player.showControls")}
      onFocus={() => {
        hasFocus.current = true;
      }}
      style={styles.corner}
    />
  );
}

const styles = StyleSheet.create({
  corner: { position: "absolute", top: 0, start: 0, width: 1, height: 1 },
});
