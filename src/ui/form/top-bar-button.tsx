import { Pressable, StyleSheet } from "react-native";
import { Icon, type IconName } from "../icon";
import { useTheme } from "../theme";
import { tokens } from "../tokens";

interface TopBarButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  testID: string;
}

export function TopBarButton({ icon, label, onPress, testID }: TopBarButtonProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, { backgroundColor: pressed ? c.cardHover : "transparent" }]}
    >
      <Icon name={icon} color={c.ink} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: tokens.size.targetMin,
    height: tokens.size.targetMin,
    borderRadius: tokens.radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
});
