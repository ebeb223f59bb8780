import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import { FocusedView } from "../../platform/view/focused-view";
import { VISIBILITY } from "../../platform/view/visibility";
import { tvCardLabel, tvCardSize } from "../../tv/rail/card-size";
import { HIDDEN_FROM_READERS } from "../theme/accessibility";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { createCardFocus } from "./card-focus";
import { CardFrame, type CardFrameProps } from "./card-frame";

interface CardShellProps extends CardFrameProps {
  shape: CardShape;
  isLast?: boolean;
  /** Under the card, seen only while it has focus. */
  caption: ReactNode;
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

/** A card with a caption. */
export function CardShell({ shape, isLast = false, caption, ...frame }: CardShellProps) {
  const { width } = useTheme();
  const [focus] = useState(createCardFocus);
  const box = boxesOf(shape, width);
  return (
    <View collapsable={false} style={box.column}>
      <CardFrame {...frame} focus={focus} size={box.card} />
      <FocusedView
        {...HIDDEN_FROM_READERS}
        focus={focus}
        pointerEvents="none"
        testID={`${frame.target.testID}-label`}
        style={[box.caption, isLast && box.lastCaption, VISIBILITY.hidden]}
        focusedStyle={VISIBILITY.visible}
      >
        {caption}
      </FocusedView>
    </View>
  );
}
