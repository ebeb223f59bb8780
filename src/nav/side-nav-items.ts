import type { TextKey } from "vyx-common/brand";
import type { TabName } from "vyx-common/models/navigation";
import type { IconName } from "../ui/controls/icon";

export interface SideNavItem {
  id: string;
  tab: TabName;
  /** "avatar" is the viewer's own picture. */
  icon: IconName | "avatar";
  labelKey: TextKey;
  /** Its place among all items, also where some are left out. */
  index: number;
}

/** From top to bottom. Downloads has no item. */
export const SIDE_NAV_ITEMS: readonly Omit<SideNavItem, "index">[] = [
  { id: "profile", tab: "Account", icon: "avatar", labelKey: "nav.myAccount" },
  { id: "search", tab: "Search", icon: "search", labelKey: "nav.search" },
  { id: "home", tab: "Home", icon: "home", labelKey: "nav.home" },
  { id: "live", tab: "Live", icon: "tv", labelKey: "nav.live" },
];

export const sideNavItems = (tabs: readonly string[]): SideNavItem[] =>
  SIDE_NAV_ITEMS.map((item, index) => ({ ...item, index })).filter(({ tab }) => tabs.includes(tab));

export const navItemOfTab = (items: readonly SideNavItem[], tab: string): SideNavItem | undefined =>
  items.find((item) => item.tab === tab);
