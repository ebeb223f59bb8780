import { Children, type ReactNode } from "react";
import { ScrollView, type ScrollViewProps, View } from "react-native";
import { isTV } from "../../platform/device";
import { CONTROLLED_SCROLLING } from "../../platform/view/controlled-scrolling";
import { SIZES } from "../theme/sizes";
import { useSelectedInSight } from "./use-selected-in-sight";

interface StripProps extends Omit<ScrollViewProps, "horizontal" | "contentContainerStyle"> {
  /** Index of the selected control; -1 for none. */
  selected: number;
  /** Kept free at both ends, also while the strip is scrolled. */
  inset: number;
  gap: number;
  /** How far above and below a control its focus is drawn. This takes no room. */
  reach?: number;
  children: ReactNode;
}

/** One line of controls, however many there are. It scrolls so that the selected and the focused one are seen whole. */
export function Strip(props: StripProps) {
  const { selected, inset, gap, reach = SIZES.focusRing, style, children, ...scroller } = props;
  const sight = useSelectedInSight("x", selected, inset);
  return (
    <ScrollView
      {...scroller}
      {...(isTV() && CONTROLLED_SCROLLING)}
      {...sight.scroller}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[{ marginVertical: -reach }, style]}
      contentContainerStyle={{ gap, paddingHorizontal: inset, paddingVertical: reach }}
    >
      {Children.map(children, (child, index) => (
        <View {...sight.item(index)}>{child}</View>
      ))}
    </ScrollView>
  );
}
