import { StyleSheet, Text } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor } from "../../../ui/theme/type-style";

interface ActionTileProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  selected?: boolean;
  busy?: boolean;
  accessibilityLabel?: string;
  testID?: string;
}

const { actionTile, actionLabel } = SIZES.title;

export function ActionTile(props: ActionTileProps) {
  const { icon, label, onPress, selected = false, busy = false, accessibilityLabel = label, testID } = props;
  const { c } = useTheme();
  const { locale } = useI18n();
  const color = selected ? c.brand : c.ink;
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ selected, busy }}
      disabled={busy}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.tile, { backgroundColor: pressed ? c.cardHover : c.surface }]}
    >
      <Icon name={icon} color={color} />
      <Text numberOfLines={1} style={[styles.label, { fontFamily: fontFor(locale, 500), color }]}>
        {label}
      </Text>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: "center",
    justifyContent: "center",
    gap: tokens.space[1],
    width: "30%",
    minHeight: actionTile,
    paddingHorizontal: tokens.space[2],
  },
  label: { fontSize: actionLabel.size, lineHeight: actionLabel.line },
});
