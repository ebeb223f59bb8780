/*
 * Shows the recorded orientation locks and turns as text that tests can find. The window's size
 * feeds the record through an effect, and the record comes back as two strings through its
 * subscription. Nothing is mounted on a TV or where markers aren't shown, so turns aren't recorded
 * from here then.
 */
import { useEffect, useSyncExternalStore } from "react";
import { StyleSheet, Text, useWindowDimensions } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { isTV } from "../../platform/device";
import { typeStyle } from "../../ui/theme/type-style";
import { lockRecord, onOrientationRecord, recordTurn, turnOf, turnRecord } from "./orientation-record";
import { markersShown, STARTUP_MARKER_HIDDEN } from "./startup-marker";

function Markers() {
  const { top } = useSafeAreaInsets();
  const turn = turnOf(useWindowDimensions());
  // Recording notifies subscribers, this component among them, so it has to happen after rendering
  // rather than during it.
  useEffect(() => recordTurn(turn), [turn]);
  const locks = useSyncExternalStore(onOrientationRecord, lockRecord);
  const turns = useSyncExternalStore(onOrientationRecord, turnRecord);
  return (
    <>
      <Text testID="orientation-locks" style={[styles.marker, { top: top + 20 }]}>
        {locks}
      </Text>
      <Text testID="orientation-turns" style={[styles.marker, { top: top + 40 }]}>
        {turns}
      </Text>
    </>
  );
}

/** Shows tests how a phone was turned. */
export const OrientationMarker = () => (markersShown() && !isTV() ? <Markers /> : null);

const styles = StyleSheet.create({
  marker: { ...typeStyle("en", "caption"), ...STARTUP_MARKER_HIDDEN, pointerEvents: "none" },
});
