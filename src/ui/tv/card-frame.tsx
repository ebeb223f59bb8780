import { type ReactNode, type Ref, useState } from "react";
import { type FocusEvent, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { FocusedView } from "../../platform/view/focused-view";
import { VISIBILITY } from "../../platform/view/visibility";
import { ENLARGED, focusLift, focusRingBox, TV_FOCUS_PALETTE } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusPressable } from "../../tv/focus-pressable";
import { PressScale } from "../controls/press-scale";
import { tokens } from "../theme/tokens";
import type { CardFocus } from "./card-focus";

export interface CardFrameProps {
  ref?: Ref<View>;
  target: FocusTargetProps;
  accessibilityLabel: string;
  onPress?: () => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  /** Drawn within the card's corners. */
  children: ReactNode;
}

interface Props extends CardFrameProps {
  focus: CardFocus;
  /** From a style sheet. */
  size: StyleProp<ViewStyle>;
}

/** A card's box, which grows and gets a ring on focus without re-rendering its content. */
export function CardFrame(props: Props) {
  const { ref, target, accessibilityLabel, onPress, onFocus, onBlur, focus, size, children } = props;
  const [pressed, setPressed] = useState(false);
  // A device leaves out views that only lay out. Put back for their focused look, they would take focus from the card.
  return (
    <FocusedView collapsable={false} focus={focus} style={[styles.card, size]} focusedStyle={styles.grown}>
      <FocusPressable
        {...target}
        ref={ref}
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        onPress={onPress}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        onFocus={(event) => {
          focus.set(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          focus.set(false);
          setPressed(false);
          onBlur?.(event);
        }}
        style={size}
      >
        <PressScale pressed={pressed}>
          <FocusedView focus={focus} style={[styles.layer, styles.fill]} focusedStyle={styles.lifted} />
          <View style={[styles.layer, styles.clip]}>{children}</View>
          <FocusedView
            focus={focus}
            pointerEvents="none"
            style={[styles.ring, VISIBILITY.hidden]}
            focusedStyle={VISIBILITY.visible}
          />
        </PressScale>
      </FocusPressable>
    </FocusedView>
  );
}

const styles = StyleSheet.create({
  card: { transformOrigin: "top" },
  grown: ENLARGED,
  layer: { ...StyleSheet.absoluteFill, borderRadius: tokens.radius.lg },
  fill: { backgroundColor: tokens.color.surface },
  lifted: { ...focusLift(true), backgroundColor: tokens.color.cardHover },
  clip: { overflow: "hidden" },
  // Always there: a view that comes and goes with focus costs more than one that is shown.
  ring: { ...focusRingBox(tokens.radius.lg), borderColor: TV_FOCUS_PALETTE.focus },
});
