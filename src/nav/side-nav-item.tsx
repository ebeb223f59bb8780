import { memo, type Ref } from "react";
import { StyleSheet, Text, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../app/locale-provider";
import { useActiveProfile } from "../app/session/session-provider";
import { focusLook } from "../tv/focus-look";
import { FocusPressable } from "../tv/focus-pressable";
import { FocusRing } from "../tv/focus-ring";
import { TV_SCREENS } from "../tv/screens";
import { useTvType } from "../tv/tv-type";
import { Icon } from "../ui/controls/icon";
import { InitialTile } from "../ui/controls/initial-tile";
import { useTheme } from "../ui/theme/theme";
import { tokens } from "../ui/theme/tokens";
import { type NavItemLook, navItemLook } from "./side-nav-focus";
import type { SideNavItem } from "./side-nav-items";
import type { SideNavLayout } from "./side-nav-layout";

const RADIUS = tokens.radius.lg;

function useItemTexts({ icon, labelKey }: SideNavItem) {
  const { t } = useI18n();
  const profile = useActiveProfile();
  if (icon !== "avatar" || !profile) return { label: t(labelKey), spoken: t(labelKey) };
  return { label: profile.name, spoken: t("nav.profile", { name: profile.name }) };
}

function useContentColour(look: NavItemLook): string {
  const { c } = useTheme();
  return focusLook("filled", look === "focused").content ?? (look === "current" ? c.brand : c.muted);
}

interface ItemIconProps {
  item: SideNavItem;
  layout: SideNavLayout;
  color: string;
}

const ItemIcon = memo(function ItemIcon({ item, layout, color }: ItemIconProps) {
  const { locale } = useI18n();
  const profile = useActiveProfile();
  if (item.icon !== "avatar")
    return <Icon name={item.icon} size={layout.icon} color={color} strokeWidth={2.5} />;
  // Larger than an icon, but in an icon's place: the names stand in one line.
  return (
    <View style={{ marginHorizontal: (layout.icon - layout.avatar) / 2 }}>
      <InitialTile
        size={layout.avatar}
        initialSize={layout.avatarInitial}
        radius={tokens.radius.md}
        name={profile?.name ?? brand.name[locale]}
        colour={profile?.avatarColour}
      />
    </View>
  );
});

interface NavItemProps {
  item: SideNavItem;
  layout: SideNavLayout;
  focused: boolean;
  current: boolean;
  open: boolean;
  focusable: boolean;
  ref?: Ref<View>;
  onFocus(): void;
  onBlur(): void;
  onPress(): void;
}

/** One tab in the side navigation: its icon, and its name while the navigation is open. */
export function NavItem(props: NavItemProps) {
  const { item, layout, focused, current, open, ...control } = props;
  const { c } = useTheme();
  const { type } = useTvType();
  const { label, spoken } = useItemTexts(item);
  const look = navItemLook(focused, current);
  const color = useContentColour(look);
  const shape = {
    height: layout.item,
    minWidth: layout.item,
    gap: layout.labelGap,
    backgroundColor: look === "current" ? c.brandSoft : "transparent",
  };
  return (
    <FocusPressable
      {...control}
      {...TV_SCREENS.TvHome.target("navItem", { index: item.index })}
      accessibilityRole="tab"
      accessibilityLabel={spoken}
      accessibilityState={{ selected: current }}
      style={[
        styles.item,
        shape,
        open ? [styles.wide, { paddingHorizontal: layout.itemPad }] : styles.narrow,
        focusLook("filled", look === "focused").container,
      ]}
    >
      <ItemIcon item={item} layout={layout} color={color} />
      {open && (
        <Text
          numberOfLines={1}
          testID={`tv-side-nav-label-${item.index}`}
          style={[
            type("tv_label", look === "rest" ? 400 : 500),
            styles.label,
            { color: look === "rest" ? c.ink : color },
          ]}
        >
          {label}
        </Text>
      )}
      <FocusRing focused={look === "focused"} radius={RADIUS} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  item: { flexDirection: "row", alignItems: "center", borderRadius: RADIUS },
  wide: { justifyContent: "flex-start", alignSelf: "stretch" },
  narrow: { justifyContent: "center", alignSelf: "flex-start" },
  label: { flexShrink: 1 },
});
