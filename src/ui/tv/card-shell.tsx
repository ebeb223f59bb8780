import { type ReactNode, type Ref, useState } from "react";
import { type FocusEvent, Pressable, StyleSheet, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import { focusLift, focusLook } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusRing } from "../../tv/focus-ring";
import { tvCardLabel, tvCardSize } from "../../tv/home/card-size";
import { useNoted } from "../../tv/noted";
import { HIDDEN_FROM_READERS } from "../hidden";
import { PressScale } from "../press-scale";
import { useTheme } from "../theme";
import { tokens } from "../tokens";

interface CardShellProps {
  ref?: Ref<View>;
  target: FocusTargetProps;
  shape: CardShape;
  accessibilityLabel: string;
  onPress?: () => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  /** Under the card, seen only while it has focus. */
  caption: ReactNode;
  /** Drawn within the card's corners. */
  children: ReactNode;
}

/** Everything about a card that changes with focus. What it holds isn't drawn again when focus comes or goes. */
export function CardShell({
  ref,
  target,
  shape,
  accessibilityLabel,
  onPress,
  onFocus,
  onBlur,
  caption,
  children,
}: CardShellProps) {
  const theme = useTheme();
  const { c } = theme;
  const [focused, setFocused] = useState(false);
  const [pressed, setPressed] = useState(false);
  const [attach, note] = useNoted(ref);

  const size = tvCardSize(shape, theme);
  const label = tvCardLabel(shape, theme);
  const { transform, zIndex } = focusLook("card", focused).container;

  return (
    <View style={{ width: size.width }}>
      <Pressable
        {...target}
        ref={attach}
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        onPress={onPress}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        onFocus={(event) => {
          setFocused(true);
          note();
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          setPressed(false);
          onBlur?.(event);
        }}
        style={[styles.card, size, { transform, zIndex }]}
      >
        <PressScale pressed={pressed}>
          <View pointerEvents="none" style={[styles.layer, focusLift(focused)]} />
          <View style={[styles.layer, styles.clip, { backgroundColor: focused ? c.cardHover : c.surface }]}>
            {children}
          </View>
          <FocusRing focused={focused} radius={tokens.radius.lg} />
        </PressScale>
      </Pressable>
      <View
        {...HIDDEN_FROM_READERS}
        pointerEvents="none"
        testID={`${target.testID}-label`}
        style={{ marginTop: label.offset, height: label.block, opacity: focused ? 1 : 0 }}
      >
        {caption}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { transformOrigin: "top" },
  layer: { ...StyleSheet.absoluteFill, borderRadius: tokens.radius.lg },
  clip: { overflow: "hidden" },
});
