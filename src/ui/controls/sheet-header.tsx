import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { Icon } from "./icon";
import { PressArea } from "./press-area";

interface SheetHeaderProps {
  title: string;
  /** Gives the sheet a button that closes it. */
  closeLabel?: string;
  closeID?: string;
  onClose: () => void;
}

export function SheetHeader({ title, closeLabel, closeID, onClose }: SheetHeaderProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.header}>
      <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), { color: c.ink }]}>
        {title}
      </Text>
      {closeLabel && (
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={closeLabel}
          onPress={onClose}
          testID={closeID}
          style={styles.close}
        >
          <Icon name="close" color={c.ink} />
        </PressArea>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: tokens.size.targetMin,
  },
  close: {
    alignItems: "center",
    justifyContent: "center",
    width: tokens.size.targetMin,
    height: tokens.size.targetMin,
    marginEnd: -tokens.space[3],
  },
});
