import type { ReactNode } from "react";
import { type FocusEvent, StyleSheet, View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { isTV } from "../platform/device";
import { requestFocusUntil } from "./focus-request";
import type { FocusView } from "./focus-target";
import { focusRecords, recordedFocus, recordFocus } from "./recorded-focus";

const RESTORE_MS = [80, 300, 800] as const;

function record({ target }: FocusEvent) {
  if (target) recordFocus(target as unknown as FocusView);
}

/** Remembers which control inside it has focus, for overlays that stand outside. */
export function TvFocusRecord({ children }: { children?: ReactNode }) {
  if (!isTV()) return children;
  return (
    <View style={styles.fill} onFocus={record}>
      {children}
    </View>
  );
}

/** For an overlay that closes: gives focus back to the control behind it. */
export function restoreFocusBehind(): Unsubscribe {
  const control = recordedFocus();
  const before = focusRecords();
  if (!control) return () => {};
  let done = false;
  const isBack = () => {
    done ||= focusRecords() !== before && recordedFocus() === control;
    return done;
  };
  return requestFocusUntil(control, isBack, RESTORE_MS);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
