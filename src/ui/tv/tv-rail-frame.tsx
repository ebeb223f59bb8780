import type { ReactNode, Ref } from "react";
import { type LayoutChangeEvent, ScrollView, StyleSheet, Text, View } from "react-native";
import { CONTROLLED_SCROLLING } from "../../platform/view/controlled-scrolling";
import { FocusZone, type FocusZoneProps } from "../../tv/focus-zone";
import { TV_RAIL_PAD_BOTTOM, TV_RAIL_PAD_TOP, TV_RAIL_TITLE_GAP } from "../../tv/rail/card-size";
import { useTvType } from "../../tv/tv-type";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

interface TvRailFrameProps {
  title: string;
  testID?: string;
  /** The cards, or one tile in their place. */
  children?: ReactNode;
  /** Whoever takes it scrolls to the focused card. */
  scrollRef?: Ref<ScrollView>;
  onTrackWidth?: (width: number) => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  zone?: Pick<FocusZoneProps, "ref" | "destinations">;
}

/** A titled row of cards that gives focus back to the card that had it last. */
export function TvRailFrame(props: TvRailFrameProps) {
  const { title, testID, children, scrollRef, onTrackWidth, onLayout, zone } = props;
  const { c } = useTheme();
  const { type } = useTvType();
  return (
    <View testID={testID} onLayout={onLayout} style={styles.frame}>
      <Text accessibilityRole="header" style={[type("tv_heading"), styles.title, { color: c.ink }]}>
        {title}
      </Text>
      <FocusZone {...zone}>
        <ScrollView
          {...(scrollRef && CONTROLLED_SCROLLING)}
          ref={scrollRef}
          horizontal
          showsHorizontalScrollIndicator={false}
          onLayout={({ nativeEvent }) => onTrackWidth?.(nativeEvent.layout.width)}
          contentContainerStyle={styles.track}
        >
          {children}
        </ScrollView>
      </FocusZone>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { gap: TV_RAIL_TITLE_GAP },
  title: { paddingHorizontal: tokens.space[24] },
  track: {
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[24],
    paddingTop: TV_RAIL_PAD_TOP,
    paddingBottom: TV_RAIL_PAD_BOTTOM,
  },
});
