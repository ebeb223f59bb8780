import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";

interface IconButtonProps {
  icon: IconName;
  label: string;
  onPress(): void;
  testID: string;
  iconSize?: number;
}

export function IconButton({ icon, label, onPress, testID, iconSize }: IconButtonProps) {
  const { c } = useTheme();
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, pressed && { backgroundColor: c.cardHover }]}
    >
      <Icon name={icon} size={iconSize} color={c.muted} />
    </PressArea>
  );
}

const { iconButton } = SIZES.search;

const styles = StyleSheet.create({
  button: { width: iconButton, height: iconButton, alignItems: "center", justifyContent: "center" },
});
