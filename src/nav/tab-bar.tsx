import type { BottomTabBarProps } from "@react-navigation/bottom-tabs";
import { Keyboard, Pressable, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { TABS } from "vyx-common/models/navigation";
import { useI18n } from "../app/locale-provider";
import { lightTap } from "../platform/view/haptics";
import { Icon, type IconName } from "../ui/controls/icon";
import { OfflineBanner } from "../ui/status/offline-banner";
import { SIZES } from "../ui/theme/sizes";
import { useTheme } from "../ui/theme/theme";
import { tokens } from "../ui/theme/tokens";
import { fontFor, TIGHT } from "../ui/theme/type-style";

const MIN_BOTTOM = tokens.space[3];

interface TabItemProps {
  testID: string;
  label: string;
  current: boolean;
  icon: IconName;
  onPress(): void;
}

export function TabItem({ testID, label, current, icon, onPress }: TabItemProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const color = current ? c.brand : c.muted;
  const { size, line } = SIZES.tab.label[locale];
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityLabel={label}
      accessibilityState={{ selected: current }}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.item, pressed && { backgroundColor: c.cardHover }]}
    >
      <Icon name={icon} size={SIZES.tab.icon} color={color} />
      <Text
        numberOfLines={1}
        {...TIGHT}
        style={{ fontFamily: fontFor(locale, 500), fontSize: size, lineHeight: line, color }}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/** The phone's tabs, with the news about the connection above them. */
export function TabBar({ state, navigation }: Pick<BottomTabBarProps, "state" | "navigation">) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { bottom } = useSafeAreaInsets();

  function press(index: number) {
    const route = state.routes[index];
    if (!route) return;
    lightTap().catch(() => {});
    // From a text field that goes with its tab, Android would send focus to any control of the next one.
    Keyboard.dismiss();
    const { defaultPrevented } = navigation.emit({
      type: "tabPress",
      target: route.key,
      canPreventDefault: true,
    });
    if (index !== state.index && !defaultPrevented) navigation.navigate(route.name);
  }

  return (
    <View>
      <OfflineBanner />
      <View
        accessibilityRole="tablist"
        accessibilityLabel={t("nav.main")}
        style={[
          styles.row,
          { backgroundColor: c.surface, borderColor: c.line, paddingBottom: Math.max(bottom, MIN_BOTTOM) },
        ]}
      >
        {state.routes.map(({ key, name }, index) => {
          const tab = TABS.find((row) => row.name === name);
          if (!tab) return null;
          const arabic = locale === "ar";
          return (
            <TabItem
              key={key}
              testID={tab.testID}
              label={t((arabic && tab.labelKeyAr) || tab.labelKey)}
              icon={(arabic && tab.iconAr) || tab.icon}
              current={index === state.index}
              onPress={() => press(index)}
            />
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-evenly", borderTopWidth: 1 },
  item: {
    minWidth: SIZES.tab.minWidth,
    minHeight: SIZES.tab.height,
    borderRadius: tokens.radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
});
