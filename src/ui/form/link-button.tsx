import { StyleSheet, Text } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";

interface LinkButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  align?: "start" | "center";
  testID?: string;
}

export function LinkButton({ label, onPress, disabled = false, align = "start", testID }: LinkButtonProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={tokens.space[1]}
      onPress={onPress}
      testID={testID}
      style={[styles.link, { alignSelf: align === "center" ? "center" : "flex-start" }]}
    >
      <Text
        style={[
          typeStyle(locale, "label"),
          { color: disabled ? c.faint : c.brand, textDecorationLine: disabled ? "none" : "underline" },
        ]}
      >
        {label}
      </Text>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  link: { justifyContent: "center", minHeight: tokens.size.targetMin, outlineOffset: tokens.space[1] },
});
