import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../controls/icon";
import { PressArea } from "../controls/press-area";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";

interface TopBarButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  testID: string;
}

export function TopBarButton({ icon, label, onPress, testID }: TopBarButtonProps) {
  const { c } = useTheme();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, { backgroundColor: pressed ? c.cardHover : "transparent" }]}
    >
      <Icon name={icon} color={c.ink} />
    </PressArea>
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
