import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

const { radius, space } = tokens;

const CHECK_SIZE = 20;

interface OptionRowProps {
  label: string;
  sub?: string;
  selected: boolean;
  onPress: () => void;
  testID: string;
}

/** One of several choices in a sheet. */
export function OptionRow({ label, sub, selected, onPress, testID }: OptionRowProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <PressArea
      accessibilityRole="radio"
      accessibilityState={{ checked: selected }}
      accessibilityLabel={sub ? `${label}, ${sub}` : label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.cardHover }]}
    >
      <View style={styles.texts}>
        <Text
          style={[typeStyle(locale, "label", selected ? 500 : 400), { color: selected ? c.brand : c.ink }]}
        >
          {label}
        </Text>
        {sub && <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{sub}</Text>}
      </View>
      {selected && <Icon name="check" size={CHECK_SIZE} color={c.brand} />}
    </PressArea>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: space[3],
    minHeight: SIZES.player.option,
    paddingHorizontal: space[2],
    borderRadius: radius.md,
  },
  texts: { flex: 1 },
});
