import { StyleSheet, Text } from "react-native";
import type { Locale } from "vyx-common/brand";
import { PressArea } from "../controls/press-area";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";

interface TextActionProps {
  text: string;
  /** The language that the text is in. */
  locale: Locale;
  color: string;
  accessibilityLabel: string;
  onPress: () => void;
  testID: string;
}

/** A small button of text alone. */
export function TextAction({ text, locale, color, accessibilityLabel, onPress, testID }: TextActionProps) {
  const { c } = useTheme();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.action, { backgroundColor: pressed ? c.cardHover : "transparent" }]}
    >
      <Text accessibilityLanguage={locale} style={[typeStyle(locale, "label"), { color }]}>
        {text}
      </Text>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  action: {
    minHeight: SIZES.button.sm,
    minWidth: tokens.size.targetMin,
    paddingHorizontal: tokens.space[3],
    borderRadius: tokens.radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
});
