import type { LinkingOptions, NavigatorScreenParams } from "@react-navigation/native";
import { brand } from "vyx-common/brand/pandovira";
import { linkingFor, type RouteName, type TabName } from "vyx-common/models/navigation";

type TabParams = Record<TabName, undefined>;
type RootParams = Record<Exclude<RouteName, "Tabs">, object | undefined> & {
  Tabs: NavigatorScreenParams<TabParams>;
};

/** How the navigation container turns links into screens. */
export const linking: LinkingOptions<RootParams> = linkingFor(brand.scheme);
