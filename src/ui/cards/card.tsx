import type { ReactNode, Ref } from "react";
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { PressScale } from "../controls/press-scale";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

interface CardProps {
  ref?: Ref<View>;
  children?: ReactNode;
  onPress?: () => void;
  /** Gives the card its size. */
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
}

interface LayersProps {
  radius: number;
  pressed?: boolean;
  focused?: boolean;
  ringID?: string;
  children?: ReactNode;
}

function Layers({ radius, pressed = false, focused = false, ringID, children }: LayersProps) {
  const { c } = useTheme();
  const layer = [StyleSheet.absoluteFill, { borderRadius: radius }];
  return (
    <PressScale pressed={pressed}>
      <View pointerEvents="none" style={[layer, { backgroundColor: c.surface }]} />
      <View style={[layer, styles.clip]}>{children}</View>
      {focused && (
        <View
          pointerEvents="none"
          testID={ringID}
          style={[layer, { borderWidth: SIZES.focusRing, borderColor: c.focus }]}
        />
      )}
    </PressScale>
  );
}

/** The frame of a card: a button when it can be pressed, a picture with a name otherwise. */
export function Card({ ref, children, onPress, style, accessibilityLabel, testID }: CardProps) {
  const { borderRadius } = StyleSheet.flatten(style) ?? {};
  const radius = typeof borderRadius === "number" ? borderRadius : tokens.radius.md;
  const frame = { ref, style, accessibilityLabel, testID };
  if (!onPress) {
    return (
      <View accessible {...frame}>
        <Layers radius={radius}>{children}</Layers>
      </View>
    );
  }
  return (
    <Pressable accessibilityRole="button" onPress={onPress} {...frame}>
      {(state) => (
        <Layers radius={radius} {...state} ringID={testID && `${testID}-ring`}>
          {children}
        </Layers>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({ clip: { overflow: "hidden" } });
