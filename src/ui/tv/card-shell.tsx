import { type ReactNode, type Ref, useState } from "react";
import { type FocusEvent, Pressable, StyleSheet, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import { FocusedView } from "../../platform/view/focused-view";
import { VISIBILITY } from "../../platform/view/visibility";
import { focusLift, focusLook, focusRingBox, TV_FOCUS_PALETTE } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { useNoted } from "../../tv/noted";
import { tvCardLabel, tvCardSize } from "../../tv/rail/card-size";
import { PressScale } from "../controls/press-scale";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { createCardFocus } from "./card-focus";

interface CardShellProps {
  ref?: Ref<View>;
  target: FocusTargetProps;
  shape: CardShape;
  isLast?: boolean;
  accessibilityLabel: string;
  onPress?: () => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  /** Under the card, seen only while it has focus. */
  caption: ReactNode;
  /** Drawn within the card's corners. */
  children: ReactNode;
}

const boxes = new Map<string, ReturnType<typeof boxStyles>>();

function boxStyles(shape: CardShape, width: number) {
  const size = tvCardSize(shape, { width });
  const { offset, block } = tvCardLabel(shape, { width });
  return StyleSheet.create({
    column: { width: size.width },
    card: size,
    // Only one caption shows at a time: on an upright card a long name runs on under the next one.
    caption: { marginTop: offset, height: block, width: tvCardSize("landscape-240", { width }).width },
    // Beyond the rail's padding it would make the track longer.
    lastCaption: { maxWidth: size.width + tokens.space[24] },
  });
}

function boxesOf(shape: CardShape, width: number) {
  const key = `${shape} ${width}`;
  const known = boxes.get(key) ?? boxStyles(shape, width);
  boxes.set(key, known);
  return known;
}

/** Everything about a card that changes with focus. What it holds isn't drawn again when focus comes or goes. */
export function CardShell({
  ref,
  target,
  shape,
  isLast = false,
  accessibilityLabel,
  onPress,
  onFocus,
  onBlur,
  caption,
  children,
}: CardShellProps) {
  const { width } = useTheme();
  const [focus] = useState(createCardFocus);
  const [pressed, setPressed] = useState(false);
  const [attach, note] = useNoted(ref);
  const box = boxesOf(shape, width);

  // A device leaves out views that only lay out. Put back for their focused look, they would take focus from the card.
  return (
    <View collapsable={false} style={box.column}>
      <FocusedView
        collapsable={false}
        focus={focus}
        style={[styles.card, box.card]}
        focusedStyle={styles.grown}
      >
        <Pressable
          {...target}
          ref={attach}
          accessibilityRole="button"
          accessibilityLabel={accessibilityLabel}
          onPress={onPress}
          onPressIn={() => setPressed(true)}
          onPressOut={() => setPressed(false)}
          onFocus={(event) => {
            focus.set(true);
            note();
            onFocus?.(event);
          }}
          onBlur={(event) => {
            focus.set(false);
            setPressed(false);
            onBlur?.(event);
          }}
          style={box.card}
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
        </Pressable>
      </FocusedView>
      <FocusedView
        {...HIDDEN_FROM_READERS}
        focus={focus}
        pointerEvents="none"
        testID={`${target.testID}-label`}
        style={[box.caption, isLast && box.lastCaption, VISIBILITY.hidden]}
        focusedStyle={VISIBILITY.visible}
      >
        {caption}
      </FocusedView>
    </View>
  );
}

const { transform, zIndex } = focusLook("card", true).container;

const styles = StyleSheet.create({
  card: { transformOrigin: "top" },
  grown: { transform, zIndex },
  layer: { ...StyleSheet.absoluteFill, borderRadius: tokens.radius.lg },
  fill: { backgroundColor: tokens.color.surface },
  lifted: { ...focusLift(true), backgroundColor: tokens.color.cardHover },
  clip: { overflow: "hidden" },
  // Always there: a view that comes and goes with focus costs more than one that is shown.
  ring: { ...focusRingBox(tokens.radius.lg), borderColor: TV_FOCUS_PALETTE.focus },
});
