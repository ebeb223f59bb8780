import { type RefObject, useEffect, useState } from "react";
import { AccessibilityInfo, Animated, StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { timers } from "../../platform/timers";
import type { FocusView } from "../../tv/focus-target";
import { useFocusAfter } from "../../tv/use-focus-after";
import { PressArea } from "../controls/press-area";
import { boxShadow } from "../theme/box-shadow";
import { useTheme } from "../theme/theme";
import { type ColourName, tokens } from "../theme/tokens";
import { TIGHT, typeStyle } from "../theme/type-style";

export interface ToastAction {
  label: string;
  onPress: () => void;
  testID?: string;
  /** Takes focus when the action goes away with it. */
  focusAfter?: RefObject<FocusView | null>;
}

interface ToastProps {
  message: string;
  visible: boolean;
  /** Called when the toast should be hidden. Another function restarts the time. */
  onDismiss: () => void;
  action?: ToastAction;
  durationMs?: number;
  /** Test ID of the message. */
  testID?: string;
  /** Tints the glass, where there is glass. */
  tone?: ColourName;
}

const HIDDEN_OFFSET = tokens.space[24];

interface ActionButtonProps {
  action: ToastAction;
  onFocused: (focused: boolean) => void;
}

function ActionButton({ action, onFocused }: ActionButtonProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const keepFocus = useFocusAfter(action.focusAfter);

  function noteFocus(focused: boolean) {
    keepFocus(focused);
    onFocused(focused);
  }
  useEffect(() => () => onFocused(false), [onFocused]);
  return (
    <PressArea
      accessibilityRole="button"
      onPress={action.onPress}
      onFocus={() => noteFocus(true)}
      onBlur={() => noteFocus(false)}
      testID={action.testID}
      style={styles.action}
    >
      <Text style={[typeStyle(locale, "label"), { color: c.brand }]}>{action.label}</Text>
    </PressArea>
  );
}

/** Slides in from below, and is to be hidden after a while, but not while its action has focus. */
export function Toast({ message, visible, onDismiss, action, durationMs = 4000, testID }: ToastProps) {
  const { c, tk } = useTheme();
  const { locale } = useI18n();
  const [offset] = useState(() => new Animated.Value(HIDDEN_OFFSET));
  const [isActionFocused, setActionFocused] = useState(false);
  const { fast, slow } = tk.motion.duration;

  useEffect(() => {
    const slide = (toValue: number, duration: number) =>
      Animated.timing(offset, { toValue, duration, useNativeDriver: true }).start();
    if (!visible) {
      slide(HIDDEN_OFFSET, fast);
      return;
    }
    AccessibilityInfo.announceForAccessibility(message);
    slide(0, slow);
  }, [visible, message, offset, fast, slow]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another message has its full time.
  useEffect(() => {
    if (visible && !isActionFocused) return timers.after(durationMs, onDismiss);
  }, [visible, isActionFocused, message, durationMs, onDismiss]);

  if (!visible) return null;
  return (
    <Animated.View
      // Only the action takes touches: what lies beneath can still be pressed.
      pointerEvents="box-none"
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      style={[styles.toast, { backgroundColor: c.raised, transform: [{ translateY: offset }] }]}
    >
      <View pointerEvents="none" style={styles.message}>
        <Text {...TIGHT} testID={testID} style={[typeStyle(locale, "label"), { color: c.ink }]}>
          {message}
        </Text>
      </View>
      {action && <ActionButton action={action} onFocused={setActionFocused} />}
    </Animated.View>
  );
}

const SIDE = tokens.space[4];

const styles = StyleSheet.create({
  toast: {
    position: "absolute",
    bottom: HIDDEN_OFFSET,
    left: SIDE,
    right: SIDE,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: tokens.space[3],
    minHeight: tokens.size.targetMin + tokens.space[2],
    paddingStart: tokens.space[4],
    paddingEnd: tokens.space[2],
    borderRadius: tokens.radius.md,
    ...boxShadow("float"),
  },
  message: { flex: 1 },
  action: {
    justifyContent: "center",
    minHeight: tokens.size.targetMin,
    paddingHorizontal: tokens.space[2],
  },
});
