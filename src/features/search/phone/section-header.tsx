import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Icon, type IconName } from "../../../ui/controls/icon";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";

interface SectionHeaderProps {
  title: string;
  icon?: IconName;
  action?: ReactNode;
}

export function SectionHeader({ title, icon, action }: SectionHeaderProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={styles.header}>
      {icon && <Icon name={icon} size={20} color={c.muted} />}
      <Text accessibilityRole="header" style={[typeStyle(locale, "heading"), styles.title, { color: c.ink }]}>
        {title}
      </Text>
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    minHeight: tokens.size.targetMin,
  },
  title: { flex: 1 },
});
