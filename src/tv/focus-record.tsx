import type { ReactNode } from "react";
import { type FocusEvent, StyleSheet, View } from "react-native";
import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { isTV } from "../platform/device";
import { requestFocusUntil } from "./focus-request";
import type { FocusView } from "./focus-target";

const RESTORE_MS = [80, 300, 800] as const;

const changes = createListeners();
let last: FocusView | null = null;
let records = 0;

function record({ target }: FocusEvent) {
  if (!target) return;
  last = target as unknown as FocusView;
  records += 1;
  changes.emit();
}

export const recordedFocus = (): FocusView | null => last;
export const onRecordedFocus = changes.add;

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
  const control = last;
  const before = records;
  if (!control) return () => {};
  let done = false;
  const isBack = () => {
    done ||= records !== before && last === control;
    return done;
  };
  return requestFocusUntil(control, isBack, RESTORE_MS);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
