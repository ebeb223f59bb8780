/*
 * Draws the tabs with their counts and underlines the selected one. It keeps no selection itself:
 * `selected` comes in as a prop, and a press only reports the tab's key. The selected tab's ref
 * goes to the focus row as its destination.
 */
import { useRef } from "react";
import { StyleSheet, Text, View } from "react-native";
import { type MyStuffTabKey, tabLabel } from "vyx-common/models/my-stuff";
import { useI18n } from "../../app/locale-provider";
import { FocusRow } from "../../tv/focus-zone";
import { PressArea } from "../../ui/controls/press-area";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { TIGHT, typeStyle } from "../../ui/theme/type-style";
import { type MyStuffState, SHOWN_TABS } from "./my-stuff-store";

interface MyStuffTabBarProps {
  /**
   * Just the totals are read. A tab whose row hasn't been read passes undefined to its label.
   */
  rows: MyStuffState["rows"];
  selected: MyStuffTabKey;
  onSelect(tab: MyStuffTabKey): void;
}

export function MyStuffTabBar({ rows, selected, onSelect }: MyStuffTabBarProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // Attached to the selected tab alone. When the selection moves, React detaches the old ref
  // before it attaches the new one, so this ends up at the new tab.
  const selectedTab = useRef<View>(null);
  return (
    <FocusRow
      // A single tab would be nearer than the editing, sideways from a card alone in its row.
      destinations={[selectedTab]}
      accessibilityRole="tablist"
      accessibilityLabel={t("mystuff.tabs")}
      style={[styles.bar, { borderColor: c.line }]}
    >
      {SHOWN_TABS.map((tab) => {
        // The history tab isn't among the shown ones, so with that key selected no tab is
        // underlined and the ref stays empty.
        const isSelected = tab.key === selected;
        return (
          <PressArea
            key={tab.key}
            ref={isSelected ? selectedTab : undefined}
            accessibilityRole="tab"
            accessibilityState={{ selected: isSelected }}
            onPress={() => onSelect(tab.key)}
            testID={tab.testID}
            style={styles.tab}
          >
            <Text
              numberOfLines={1}
              {...TIGHT}
              style={[typeStyle(locale, "label"), { color: isSelected ? c.ink : c.muted }]}
            >
              {tabLabel(tab, rows[tab.key]?.total, t)}
            </Text>
            {isSelected && <View style={[styles.underline, { backgroundColor: c.brand }]} />}
          </PressArea>
        );
      })}
    </FocusRow>
  );
}

const { underline, rule } = SIZES.myStuff;

/**
 * The underline lies over the tab's lower edge, outside the layout, so selecting a tab doesn't
 * move its label. Tabs may shrink, and a long label is then cut to its one line.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: "row",
    gap: tokens.space[6],
    paddingHorizontal: tokens.space[4],
    borderBottomWidth: rule,
  },
  tab: {
    justifyContent: "center",
    flexShrink: 1,
    minHeight: tokens.size.targetMin,
    outlineOffset: tokens.space[1],
  },
  underline: { position: "absolute", start: 0, end: 0, bottom: 0, height: underline },
});
