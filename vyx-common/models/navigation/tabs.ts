import type { TextKey } from "../../brand";
import type { FeatureToggles } from "../app-config";

export type TabName = "Home" | "Search" | "Live" | "Downloads" | "Account";
export type TabIcon = "home" | "search" | "live" | "tv" | "download" | "account";

export interface TabRoute {
  name: TabName;
  icon: TabIcon;
  /** Drawn in Arabic instead. */
  iconAr?: TabIcon;
  labelKey: TextKey;
  labelKeyAr?: TextKey;
  testID: string;
  path: string;
}

export const TABS: readonly TabRoute[] = [
  { name: "Home", icon: "home", labelKey: "nav.home", testID: "tab-home", path: "" },
  { name: "Search", icon: "search", labelKey: "nav.search", testID: "tab-search", path: "search" },
  { name: "Live", icon: "live", iconAr: "tv", labelKey: "nav.live", testID: "tab-live", path: "live" },
  {
    name: "Downloads",
    icon: "download",
    labelKey: "nav.downloads",
    testID: "tab-downloads",
    path: "downloads",
  },
  {
    name: "Account",
    icon: "account",
    labelKey: "nav.myBrand",
    labelKeyAr: "nav.myAccount",
    testID: "tab-account",
    path: "account",
  },
];

export function visibleTabs(toggles: Pick<FeatureToggles, "downloads">, kids = false): TabName[] {
  const hidden = new Set<TabName>();
  if (kids || toggles.downloads !== true) hidden.add("Downloads");
  if (kids) hidden.add("Search");
  return TABS.map(({ name }) => name).filter((name) => !hidden.has(name));
}
